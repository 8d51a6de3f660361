import { type UIInfoEntry, UIInfo } from '#data/UIInfo';
import { hasPrefab } from '#engine/prefab';
import type { RezUrideLobbyScene } from '../RezUrideLobbyScene';

export interface FootEntry {
  readonly name: string;
  readonly icon: string;
  /** It shows once this is there; without one it always does. */
  readonly screen?: UIInfoEntry;
  open(lobby: RezUrideLobbyScene): void;
}

/** All that stands at the lower edge, from left to right. */
export const allFootEntries: readonly FootEntry[] = [
  { name: 'Training', icon: 'face/robot', open: (lobby) => lobby.onTrainingBtnClick() },
  {
    name: 'Friends',
    icon: 'icon/handshake',
    screen: UIInfo.FRIENDS_VIEW,
    open: (lobby) => lobby.onBtnFriendClk(),
  },
  {
    name: 'Suits',
    icon: 'icon/artist-palette',
    screen: UIInfo.MYSELF_PLAYER_INFO,
    open: (lobby) => lobby.onBtnSuitClk(),
  },
  {
    name: 'Store',
    icon: 'icon/shopping-cart',
    screen: UIInfo.STORE,
    open: (lobby) => lobby.onStoreBtnClk(),
  },
];

export const footEntries = allFootEntries.filter(({ screen }) => !screen || hasPrefab(screen.res ?? ''));
