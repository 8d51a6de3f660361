// Made from resources/Proto by its compile.js: change the schemas and run it again.

/** 64-bit numbers, such as user ids, may also be given as decimal text. */
export type Long = number | string;
export interface Common_I {
  i?: number | null;
}
export interface Common_L {
  i?: Long | null;
}
export interface Common_S {
  i: string;
}
export interface Common_Boolean {
  i: boolean;
}
export interface Common_IS {
  is?: readonly number[];
}
export interface Common_LS {
  is?: readonly Long[];
}
export interface Common_Booleans {
  i?: readonly boolean[];
}
export interface Common_SS {
  is?: readonly string[];
}
export interface Common_F {
  f: number;
}
export interface C2S_Rummy_Discard {
  card: number;
  needs?: readonly number[];
  groups?: C2S_Rummy_Declare | null;
}
export interface Group {
  style: number;
  cards?: readonly number[];
}
export interface C2S_Rummy_Towin {
  card: number;
  group?: readonly Group[];
  result: boolean;
}
export interface C2S_Rummy_Declare {
  group?: readonly Group[];
  result?: boolean | null;
}
export interface C2S_Msg {
  id?: readonly Long[];
  msg: string;
}
export interface C2S_Gift {
  accpet_id?: readonly Long[];
  gift_id: number;
}
export interface C2S_TestC {
  card?: readonly number[];
}
export interface C2S_Login {
  isaccount: boolean;
  type: string;
  deviceid: string;
  appid?: Long | null;
  displayname?: string | null;
  email?: string | null;
  platform: number;
  version: string;
  release: number;
  source?: string | null;
  lan?: string | null;
  timezone?: string | null;
  registerInfo?: string | null;
  device?: string | null;
  ids?: readonly number[];
}
export interface C2S_DeleteUserApple {
  userId: number;
  deviceId: string;
  appId: Long;
}
export interface C2S_WatchAdvReward {
  advId: number;
  suitId?: number | null;
}
export interface C2S_SendChat {
  message: string;
  messageId: number;
}
export interface C2S_Buy_Status {
  payload?: string | null;
  status: string;
  orderid?: string | null;
  productid: string;
}
export interface C2S_Android_Buy {
  purchase_data: string;
  data_signature: string;
  cn: string;
}
export interface C2S_IOS_Buy {
  purchase_data: string;
  istest: boolean;
  cn: string;
}
export interface C2S_Facebook_Buy {
  facebookAppId: string;
  orderId: string;
  cn: string;
}
export interface C2S_Facebook_Small_Buy {
  purchase_data: string;
  cn: string;
}
export interface C2S_Amazon_Buy {
  purchase_data: string;
  cn: string;
  isRVS: boolean;
}
export interface C2S_Win10_Buy {
  productId: string;
  orderId: string;
  cn: string;
}
export interface C2S_CatappultPay {
  purchase_data: string;
  cn: string;
}
export interface C2S_Subs_Buy {
  order?: readonly C2S_Android_Buy[];
}
export interface C2S_Chips_Freeze {
  change?: readonly Chips_Change[];
}
export interface Chips_Change {
  userId: Long;
  chips: Long;
  finalChips: Long;
  type: number;
}
export interface C2S_Req_Collection {
  id: number;
  userId: Long;
}
export interface C2S_Send_Collection {
  id: number;
  userId: Long;
}
export interface C2S_Send_Chip {
  amount: number;
  userId: Long;
}
export interface C2S_Unlock {
  id: number;
  type: number;
}
export interface C2S_Gin_Match {
  gtype: number;
  rtype: number;
  manual: boolean;
  score: number;
  bet: number;
  roomLv: number;
}
export interface C2S_Send_Challenge {
  match: C2S_Gin_Match;
  userId: Long;
}
export interface C2S_Gin_Res_Match {
  matchId: Long;
  res: boolean;
}
export interface JackpotMessage {
  pool: Long;
  minus: Long;
  name?: string | null;
  mode: string;
}
export interface C2S_Jackpot {
  level: number;
  gmode: string;
  rmode: string;
  roomName: string;
  name?: string | null;
}
export interface C2S_Change_Jackpot {
  jackpot: C2S_Jackpot;
  chips: Long;
  minusChips: Long;
  name?: string | null;
}
export interface C2S_Change_ALL_Jackpot {
  jackpot?: readonly JackpotMessage[];
}
export interface S2C_ClaimTaskgroup {
  id: number;
  key: string;
}
export interface S2C_Dotask {
  type: string;
  count: number;
}
export interface C2S_ClaimHalloweenActivity {
  giftId: number;
}
export interface C2S_ClaimThanksDayActivity {
  giftId: number;
}
export interface C2S_ClaimEasterActivity {
  giftId: number;
}
export interface C2S_BornFeedPet {
  petLevel?: number | null;
  bornType?: number | null;
}
/** Every message by its name. */
export interface Requests {
  Common_I: Common_I;
  Common_L: Common_L;
  Common_S: Common_S;
  Common_Boolean: Common_Boolean;
  Common_IS: Common_IS;
  Common_LS: Common_LS;
  Common_Booleans: Common_Booleans;
  Common_SS: Common_SS;
  Common_F: Common_F;
  C2S_Rummy_Discard: C2S_Rummy_Discard;
  Group: Group;
  C2S_Rummy_Towin: C2S_Rummy_Towin;
  C2S_Rummy_Declare: C2S_Rummy_Declare;
  C2S_Msg: C2S_Msg;
  C2S_Gift: C2S_Gift;
  C2S_TestC: C2S_TestC;
  C2S_Login: C2S_Login;
  C2S_DeleteUserApple: C2S_DeleteUserApple;
  C2S_WatchAdvReward: C2S_WatchAdvReward;
  C2S_SendChat: C2S_SendChat;
  C2S_Buy_Status: C2S_Buy_Status;
  C2S_Android_Buy: C2S_Android_Buy;
  C2S_IOS_Buy: C2S_IOS_Buy;
  C2S_Facebook_Buy: C2S_Facebook_Buy;
  C2S_Facebook_Small_Buy: C2S_Facebook_Small_Buy;
  C2S_Amazon_Buy: C2S_Amazon_Buy;
  C2S_Win10_Buy: C2S_Win10_Buy;
  C2S_CatappultPay: C2S_CatappultPay;
  C2S_Subs_Buy: C2S_Subs_Buy;
  C2S_Chips_Freeze: C2S_Chips_Freeze;
  Chips_Change: Chips_Change;
  C2S_Req_Collection: C2S_Req_Collection;
  C2S_Send_Collection: C2S_Send_Collection;
  C2S_Send_Chip: C2S_Send_Chip;
  C2S_Unlock: C2S_Unlock;
  C2S_Gin_Match: C2S_Gin_Match;
  C2S_Send_Challenge: C2S_Send_Challenge;
  C2S_Gin_Res_Match: C2S_Gin_Res_Match;
  JackpotMessage: JackpotMessage;
  C2S_Jackpot: C2S_Jackpot;
  C2S_Change_Jackpot: C2S_Change_Jackpot;
  C2S_Change_ALL_Jackpot: C2S_Change_ALL_Jackpot;
  S2C_ClaimTaskgroup: S2C_ClaimTaskgroup;
  S2C_Dotask: S2C_Dotask;
  C2S_ClaimHalloweenActivity: C2S_ClaimHalloweenActivity;
  C2S_ClaimThanksDayActivity: C2S_ClaimThanksDayActivity;
  C2S_ClaimEasterActivity: C2S_ClaimEasterActivity;
  C2S_BornFeedPet: C2S_BornFeedPet;
}
