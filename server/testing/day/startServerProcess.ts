import { spawn } from 'node:child_process';
import { once } from 'node:events';

/** The options of a new server process. */
export interface ServerProcessOptions {
  readonly file: string;
  readonly port: number;
  /** The server's time at its start, in milliseconds since the epoch. */
  readonly time: number;
}

interface ServerUsage {
  readonly rooms: number;
  /** Memory in use after a garbage collection. */
  readonly megabytes: number;
}

/**
 * A message to the server process: its new time in milliseconds, or "look" to request its number of rooms and memory
 * use.
 */
export type ProcessRequest = number | 'look';

export type ProcessAnswer = { readonly port: number } | ServerUsage;

const START_CODE = `
  import { runnerImport } from 'vite';
  await runnerImport('./server/testing/day/serve.ts');
`;

/**
 * Starts a game server in a separate process that tests can kill. Throws at the end if the server has printed errors.
 */
export async function startServerProcess(wanted: ServerProcessOptions) {
  const options = ['--expose-gc', '--input-type=module', '--eval', START_CODE, '--', JSON.stringify(wanted)];
  const child = spawn(process.execPath, options, { stdio: ['ignore', 'ignore', 'pipe', 'ipc'] });
  let errorOutput = '';
  child.stderr!.on('data', (text) => (errorOutput += String(text)));
  const ended = Promise.all([once(child, 'exit'), once(child.stderr!, 'close')]);
  const waitForAnswer = async <T extends ProcessAnswer>() => {
    const end = ended.then(() => {
      throw new Error(`The server has ended: ${errorOutput}`);
    });
    const [told] = (await Promise.race([once(child, 'message'), end])) as [T];
    return told;
  };
  const { port } = await waitForAnswer<{ port: number }>();

  const sendToProcess = (asked: ProcessRequest) => {
    // The process may just have been killed.
    if (child.connected) child.send(asked, () => {});
  };
  async function end(finish: () => void) {
    finish();
    await ended;
    if (errorOutput) throw new Error(`The server has reported: ${errorOutput}`);
  }
  return {
    port,
    setTime: (time: number) => sendToProcess(time),
    look() {
      sendToProcess('look');
      return waitForAnswer<ServerUsage>();
    },
    kill: () => end(() => child.kill('SIGKILL')),
    close: () => end(() => child.connected && child.disconnect()),
  };
}
