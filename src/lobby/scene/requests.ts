import type { GameCore } from '#core/GameCore';
import { ITarvel } from '#network/ITarvel';

/** What is asked for in one message, by the names of its parts. */
const LISTS = [
  ...['ginofflineai', 'exhangelist', 'notificationlist', 'collectiongrouplist', 'iconlist', 'cardbacklist'],
  ...['sceneslist', 'gineffectlist', 'onlinebonus', 'advnum', 'collectionsrate', 'vipconfig'],
  ...['getLimitTimeScene', 'halloweenCard', 'christmasCard', 'promotelist'],
];

const AT_EACH_ENTRY = [
  ...(['gintourconfig', 'newtaskgroups', 'motherday', 'passport', 'halloweenActivity'] as const),
  ...(['thanksDayActivity', 'easterActivity', 'getNewYearAct', 'getDiggingAct', 'getAllAct'] as const),
];

/** A game changes none of these. */
const AFTER_LOGIN = ['gintour', 'valentine', 'getLevelPromotionInfo'] as const;

/** Asks for all that the lobby tells of. */
export function sendLobbyMessage({ uiMng, gameMng }: GameCore) {
  gameMng.tables.gotZoneMessage = false;
  ITarvel.sendMsg('getZoneMessage', { is: LISTS });
  for (const command of AT_EACH_ENTRY) ITarvel.sendMsg(command);
  if (uiMng.isBackFromTableGameScene()) return;
  for (const command of AFTER_LOGIN) ITarvel.sendMsg(command);
}
