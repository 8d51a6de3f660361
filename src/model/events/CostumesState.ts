import { UIInfo } from '#data/UIInfo';
import { EventRecord, type LobbySign } from './EventRecord';

/** Each day brings a part of a costume. The hub knows which, and until when. */
export class CostumesState extends EventRecord {
  override readonly view = UIInfo.GIN_RUMMY_HALLOWEEN_VIEW;
  override readonly fromLevel = 0;

  override get lobbySign(): LobbySign {
    return { name: 'costumes', spelling: null, end: this.hub?.userMng?.halloweenEndTime ?? 0 };
  }
}
