import { spawn } from 'node:child_process';
import { once } from 'node:events';

/** The options of a new server process. */
export interface Wanted {
  readonly file: string;
  readonly port: number;
  /** The server's time at its start, in milliseconds since the epoch. */
  readonly time: number;
}

interface Holdings {
  readonly rooms: number;
  /** Memory in use after a garbage collection. */
  readonly megabytes: number;
}

/**
 * A message to the server process: its new time in milliseconds, or "look" to request its number of rooms and memory
 * use.
 */
export type Asked = number | 'look';

export type Told = { readonly port: number } | Holdings;

const CODE = `
  import { runnerImport } from 'vite';
  await runnerImport('./server/testing/day/serve.ts');
`;

/**
 * Starts a game server in a separate process that tests can kill. Throws at the end if the server has printed errors.
 */
export async function startProcess(wanted: Wanted) {
  const options = ['--expose-gc', '--input-type=module', '--eval', CODE, '--', JSON.stringify(wanted)];
  const child = spawn(process.execPath, options, { stdio: ['ignore', 'ignore', 'pipe', 'ipc'] });
  let printed = '';
  child.stderr!.on('data', (text) => (printed += String(text)));
  const ended = Promise.all([once(child, 'exit'), once(child.stderr!, 'close')]);
  const hear = async <T extends Told>() => {
    const end = ended.then(() => {
      throw new Error(`The server has ended: ${printed}`);
    });
    const [told] = (await Promise.race([once(child, 'message'), end])) as [T];
    return told;
  };
  const { port } = await hear<{ port: number }>();

  const ask = (asked: Asked) => {
    // The process may just have been killed.
    if (child.connected) child.send(asked, () => {});
  };
  async function end(finish: () => void) {
    finish();
    await ended;
    if (printed) throw new Error(`The server has reported: ${printed}`);
  }
  return {
    port,
    setTime: (time: number) => ask(time),
    look() {
      ask('look');
      return hear<Holdings>();
    },
    kill: () => end(() => child.kill('SIGKILL')),
    close: () => end(() => child.connected && child.disconnect()),
  };
}
