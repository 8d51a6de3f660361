import { spawn } from 'node:child_process';
import { once } from 'node:events';

export interface ServerProcessOptions {
  readonly file: string;
  readonly port: number;
  /** The server's clock at startup, in milliseconds since the epoch. */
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
 * Starts a game server in a separate process that tests can kill. Ending the process throws if the server has printed
 * errors.
 */
export async function startServerProcess(serverOptions: ServerProcessOptions) {
  const processArguments = [
    '--expose-gc',
    '--input-type=module',
    '--eval',
    START_CODE,
    '--',
    JSON.stringify(serverOptions),
  ];
  const child = spawn(process.execPath, processArguments, { stdio: ['ignore', 'ignore', 'pipe', 'ipc'] });
  let errorOutput = '';
  child.stderr!.on('data', (text) => {
    errorOutput += String(text);
  });
  const processExit = Promise.all([once(child, 'exit'), once(child.stderr!, 'close')]);
  const waitForAnswer = async <T extends ProcessAnswer>() => {
    const failure = processExit.then(() => {
      throw new Error(`The server has ended: ${errorOutput}`);
    });
    const [answer] = (await Promise.race([once(child, 'message'), failure])) as [T];
    return answer;
  };
  const { port } = await waitForAnswer<{ port: number }>();

  const sendToProcess = (request: ProcessRequest) => {
    // The process may have been killed in the meantime.
    if (child.connected) child.send(request, () => {});
  };
  async function endProcess(requestExit: () => void) {
    requestExit();
    await processExit;
    if (errorOutput) throw new Error(`The server has reported: ${errorOutput}`);
  }
  return {
    port,
    setTime: (time: number) => sendToProcess(time),
    getUsage() {
      sendToProcess('look');
      return waitForAnswer<ServerUsage>();
    },
    kill: () => endProcess(() => child.kill('SIGKILL')),
    close: () => endProcess(() => child.connected && child.disconnect()),
  };
}
