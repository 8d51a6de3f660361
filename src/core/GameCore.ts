import type { UIManager } from '#framework/ui/UIManager';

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
}
