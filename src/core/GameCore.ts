import type { UIManager } from '#framework/ui/UIManager';
import type { Outcome } from '#network/protocol/types';

/** The hub through which every screen and manager reaches the others. */
export interface GameCore {
  readonly os: 'Browser' | 'Android' | 'iOS' | 'Native';
  readonly gameVersion: string;
  readonly hotfixVersion: string;
  readonly deviceModel: string;
  readonly deviceId: string;
  readonly uiMng: UIManager;
  readonly gameMng: GameManager;
  readonly dataAnalysisMng: DataAnalysisManager;
  /** From the login on. */
  readonly userMng: UserManager | null;
}

export interface DataAnalysisManager {
  sendData(event: string, ...fields: string[]): void;
}

export interface GameManager {
  /** Seconds until the lobby shows its idle ad; 0 while it is not counting. */
  lobbyIdleTime: number;
  sceneOpening: boolean;
  playAudioEffect(name: string, loop?: boolean, volume?: number): number | null;
  stopAudioEffect(id: number | null): void;
  /** Tells the player why the server refused. */
  receiveErrorCmd(refusal: Outcome): void;
  /** True when the message has to wait for the player's return: it comes back through `onMsgCacheReceived`. */
  needCacheCommand(command: string, data: unknown): boolean;
}

export interface UserManager {
  /** A request to join a room is under way, so no other is sent. */
  isJoining: boolean;
}
