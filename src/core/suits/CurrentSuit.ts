import { Command } from '#data/Command';
import { runtime } from '#data/Config';
import { loadPictures } from '#engine/pictures';
import { LocalStorage } from '#framework/util/LocalStorage';
import { LogUtil } from '#framework/util/LogUtil';
import { ITarvel } from '#network/ITarvel';
import type { GameCore } from '../GameCore';
import { findItem, getLoanEnd, ownsItem, ownsTableDesign } from './ownership';
import { getSuitItemIds, getSceneFiles, getTableDesignId, getTablePicture } from '#rules/features/suits';

const { TABLE_BG_ID, CARD_BG_ID, GIN_EFFECT_ID, LAST_SUIT_ID } = LocalStorage.keys;

/** Parts of a table design. Each has a field with its current id, and a key for storing this id on the device. */
const DESIGN_PARTS = [
  { idField: 'tableBgId', storageKey: TABLE_BG_ID },
  { idField: 'cardBgId', storageKey: CARD_BG_ID },
  { idField: 'ginEffectId', storageKey: GIN_EFFECT_ID },
] as const;

/**
 * Ids of table scenes that are never taken away. Players have them from the start, or get them for their level, their
 * VIP level or the first album book.
 */
const getPermanentSceneIds = () => (runtime.isInstantGame ? [1, 11, 12, 13] : [2, 3, 9, 10, 11, 12, 13]);

/** Receives the id of a table scene or card back once its pictures have loaded. */
type OnLoaded = (id: number) => void;

/** The player's table design: a table scene, a card back and a gin effect. */
export class CurrentSuit {
  // Names of the loaded pictures, or null. The stock, the pile that players draw from, has its own card back.
  tableBgSpriteFrame: string | null = null;
  cardBgSpriteFrame: string | null = null;
  cardLeftBgSpriteFrame: string | null = null;

  constructor(private readonly gameCore: GameCore) {}

  async loadTableBg(sceneId: number, onLoaded?: OnLoaded) {
    if (!(await tryLoadPictures('table bg', ...getSceneFiles(sceneId)))) return;
    if (sceneId === this.gameCore.userMng?.tableBgId) {
      this.tableBgSpriteFrame = getTablePicture(sceneId);
      this.gameCore.uiMng.dispatch(Command.UI_CMD_CURRENT_TABLE_BG_LOADED);
    }
    onLoaded?.(sceneId);
  }

  async loadCardBg(cardBackId: number, onLoaded?: OnLoaded) {
    if (!(await tryLoadPictures('card bg', `back-${cardBackId}`))) return;
    if (cardBackId === this.gameCore.userMng?.cardBgId) {
      this.cardBgSpriteFrame = `back/${cardBackId}`;
      this.cardLeftBgSpriteFrame = `back/${cardBackId}-stock`;
      this.gameCore.uiMng.dispatch(Command.UI_CMD_CURRENT_CARD_BG_LOADED);
    }
    onLoaded?.(cardBackId);
  }

  /**
   * Changes the table design. `itemIds` are the ids of a table scene, a card back and a gin effect. The opponent sees
   * the gin effect.
   */
  applyDesignItems(itemIds: readonly number[]) {
    const { userMng } = this.gameCore;
    if (!userMng) return;
    for (const [index, { idField, storageKey }] of DESIGN_PARTS.entries()) {
      const itemId = itemIds[index]!;
      if (itemId === userMng[idField]) continue;
      userMng[idField] = itemId;
      userMng.storeNumber(storageKey, itemId);
      if (idField === 'tableBgId') void this.loadTableBg(itemId);
      if (idField === 'cardBgId') void this.loadCardBg(itemId);
      if (idField === 'ginEffectId') ITarvel.sendMsg('editusereffect', { i: itemId });
    }
  }

  /**
   * Applies a suit, which is a complete table design. If the suit is only borrowed, the player's previous suit is
   * restored when the loan ends.
   */
  applyTableDesign(designId: number) {
    const { userMng } = this.gameCore;
    if (!userMng) return;
    const previousDesignId = getTableDesignId(userMng.tableBgId);
    if (!ownsTableDesign(this.gameCore, designId) && ownsTableDesign(this.gameCore, previousDesignId))
      userMng.storeNumber(LAST_SUIT_ID, previousDesignId);
    this.applyDesignItems(getSuitItemIds(designId));
  }

  /**
   * Restores the previous table design if the player can no longer use the current table scene, for example because it
   * was only borrowed.
   */
  checkUsingSuitEnable() {
    const { gameCore } = this;
    const { userMng } = gameCore;
    if (!userMng?.myself || getPermanentSceneIds().includes(userMng.tableBgId)) return;
    const sceneId = userMng.tableBgId;
    if (!findItem(gameCore, 0, sceneId) || ownsItem(gameCore, 0, sceneId)) return;
    if (getLoanEnd(gameCore, getTableDesignId(sceneId))) return;
    const previousDesignId = userMng.readStoredNumber(LAST_SUIT_ID, 1);
    this.applyDesignItems(getSuitItemIds(runtime.isInstantGame ? 1 : Math.max(previousDesignId, 1)));
  }
}

/** Loads pictures and returns whether this succeeded. If not, the table keeps its current pictures. */
async function tryLoadPictures(description: string, ...names: string[]) {
  try {
    await Promise.all(names.map(loadPictures));
    return true;
  } catch (error) {
    LogUtil.warn('GameManager', `Load ${description} Fail: ${names.join(', ')} ${String(error)}`);
    return false;
  }
}
