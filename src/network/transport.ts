import type { ServerRoom, ServerUser } from './protocol/events';
import type { TransportEvent } from './protocol/packets';
import type { RequestKind } from './protocol/routes';

/** Takes everything the server says, under its command, and what becomes of the connection. */
export type Hear = (command: string, event: TransportEvent) => void;

/** The way to the server: a library in the browser, the app's own layer on phones. */
export interface Transport {
  /** Called once, before all else. */
  init(hear: Hear): void;
  connect(host: string, port: number): void;
  /** To the same address as before. */
  connectRetry(): void;
  disconnect(): void;
  /** For the next login. */
  setUserName(name: string): void;
  sendMsg(command: string, kind: RequestKind, payload: unknown): void;
  getCurRoom(): ServerRoom | null;
  getCurRoomUserList(): ServerUser[];
  /** In milliseconds since the epoch. */
  getLastHeartBeatTime(): number;
}

/** Leads nowhere: for a client without a server. */
export const noTransport: Transport = {
  init() {},
  connect() {},
  connectRetry() {},
  disconnect() {},
  setUserName() {},
  sendMsg() {},
  getCurRoom: () => null,
  getCurRoomUserList: () => [],
  getLastHeartBeatTime: () => 0,
};
