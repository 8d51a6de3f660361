import { DAY } from '#data/time';
import { EVENT_LEVEL } from '#data/eventLevel';
import type { UIInfoEntry } from '#data/UIInfo';
import { LocalStorage } from '#framework/util/LocalStorage';
import { now } from '../now';
import { PlayerRecord } from '../PlayerRecord';

/** An event that runs for some days. Where only its end is known, it has always been open. */
export class EventRecord extends PlayerRecord {
  // In seconds since the epoch
  start = 0;
  finish = 0;
  /** How long the event still shows after its end, until its result has come. */
  protected readonly aftermath: number = 0;

  get isOpen() {
    const time = now();
    return this.start < time && time < this.finish;
  }

  get isEnd() {
    return this.finish + this.aftermath <= now();
  }

  /** While the event is open, its view opens once by itself, for players who have come far enough. */
  protected announce(view: UIInfoEntry, seenKey: string, fromLevel = EVENT_LEVEL): boolean {
    return this.isOpen && this.player.nLevel >= fromLevel && this.showOnce(view, seenKey);
  }

  /**
   * Queues the view in the lobby unless this device has shown it in the last days: more than an event lasts, fewer
   * than pass until its next time.
   */
  protected showOnce(view: UIInfoEntry, seenKey: string, days = 30): boolean {
    const time = Math.floor(now());
    const lobby = this.hub?.lobbyWorkFlow;
    if (!lobby || LocalStorage.getNumber(seenKey) >= time - days * DAY) return false;
    LocalStorage.saveLocalData(seenKey, time);
    lobby.addPushViewWorkflow(view);
    return true;
  }
}
