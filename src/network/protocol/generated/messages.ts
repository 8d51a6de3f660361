// Made from resources/Proto by its compile.js: change the schemas and run it again.

import type { KeyedList } from '#framework/util/TableUtil';
export interface Common_I {
  i: number | null;
}
export interface Common_L {
  i: number | null;
}
export interface Common_S {
  i: string;
}
export interface Common_Boolean {
  i: boolean;
}
export interface Common_IS {
  is: KeyedList<number>;
}
export interface Common_LS {
  is: KeyedList<number>;
}
export interface Common_Booleans {
  i: KeyedList<boolean>;
}
export interface Common_SS {
  is: KeyedList<string>;
}
export interface Common_F {
  f: number;
}
export interface S2C_Common_Message {
  mess: string;
  stage: string;
  errorcode: number | null;
  time: number | null;
}
export interface S2C_Common_Change {
  change: number;
  final: number;
}
export interface S2C_Common_ExpBar {
  exp1: number | null;
  exp2: number | null;
  level: number;
}
export interface S2C_Common_UserInfo {
  id: number;
  name: string;
  icon: string;
  facebookID: string;
  chips: number;
  level: number;
  friendsCount: number | null;
  exp1: number | null;
  exp2: number | null;
  country: string | null;
  handsNum: number | null;
  ginNum: number | null;
  knockNum: number | null;
  undercutNum: number | null;
  maxWin: number | null;
  handsWin: number | null;
  giftReceived: number | null;
  collectionCompleted: number | null;
  diamonds: number;
  privateexp: number | null;
  lastlevel: number | null;
  autosortexp: number | null;
  createDate: number | null;
  namechange: number | null;
  onlinetime: number | null;
  bonusforot: number | null;
  vip: number | null;
  vip1: number | null;
  vip2: number | null;
  noadds: boolean | null;
  showcardsexp: number | null;
  moneybox: number | null;
}
export interface S2C_Base_UserInfo {
  id: number;
  name: string;
  icon: string;
  newicon: string | null;
  facebookID: string;
  chips: number | null;
  diamonds: number | null;
  vip: number | null;
}
export interface S2C_Fri_UserInfo {
  id: number;
  name: string;
  icon: string;
  facebookID: string;
  chipsWin: number;
  handsWin: number;
  relation: number;
  chips: number;
  level: number | null;
  sendchip: boolean | null;
}
export interface S2C_Common_LevelBonus {
  level: number;
  bonus: number;
}
export interface S2C_Task_Completed {
  order: number;
  type: number;
}
export interface Sfstranslate {
  tbl: KeyedList<Sfstranslate.Sfstable>;
  isbool: KeyedList<boolean>;
  isint: KeyedList<number>;
  isstr: KeyedList<string>;
  isobj: KeyedList<string>;
  isdouble: KeyedList<number>;
}
export namespace Sfstranslate {
  export interface Sfstable {
    key: string;
    style: number;
    index: number | null;
  }
}
export interface C2STrack {
  track: KeyedList<C2STrack.Track>;
}
export namespace C2STrack {
  export interface Track {
    trackid: number;
  }
}
export interface S2C_Rummy_Join {
  bankerId: number | null;
  nextId: number | null;
  commonCard: KeyedList<number>;
  upcardCard: number | null;
  players: KeyedList<S2C_Rummy_Join.Player>;
  roundId: number | null;
  leftover: number | null;
  isStart: boolean;
  remainTime: number | null;
  collid: number | null;
  cards: KeyedList<number>;
  isFirst: boolean | null;
  status: number | null;
  isready: KeyedList<boolean>;
}
export namespace S2C_Rummy_Join {
  export interface Player {
    playerId: number;
    score: number | null;
    status: number | null;
    overtime: number | null;
  }
}
export interface S2C_Rummy_Next {
  next_id: number;
  wait_time: number;
  roundId: number;
  firstTime: number | null;
}
export interface S2C_Rummy_Start {
  bankerId: number;
  cards: KeyedList<number>;
  commonCard: number;
  playersId: KeyedList<number>;
  roundId: number;
  leftover: number;
  collid: number | null;
  moneyboxadd: number | null;
  moneyboxtotal: number | null;
}
export interface S2C_Rummy_Drop {
  playerId: number;
  roundId: number;
  num: number | null;
}
export interface S2C_Rummy_Draw {
  playerId: number;
  style: boolean;
  card: number | null;
  roundId: number;
  leftover: number | null;
  topdiscard: number | null;
  overtime: boolean | null;
}
export interface S2C_Rummy_Discard {
  playerId: number;
  card: number;
  roundId: number;
  overtime: boolean | null;
}
export interface Group {
  style: number;
  cards: KeyedList<number>;
}
export interface S2C_Rummy_Declare {
  playerId: number;
  result: boolean | null;
  roundId: number;
  num: number | null;
}
export interface S2C_Rummy_ShowIntegral {
  results: KeyedList<S2C_Rummy_ShowIntegral.GinResult>;
  roundId: number;
  knockId: number;
  time: number | null;
}
export namespace S2C_Rummy_ShowIntegral {
  export interface GinLayoff {
    playerId: number;
    groupIdx: number;
    cards: KeyedList<number>;
  }
  export interface GinResult {
    playerId: number;
    num: number;
    group: KeyedList<Group>;
    userId: number;
    finalscore: number | null;
    undercut: number | null;
    gin: number | null;
    layoffs: KeyedList<S2C_Rummy_ShowIntegral.GinLayoff>;
  }
}
export interface S2C_Rummy_End {
  exp: number;
  expbar: S2C_Common_ExpBar;
  roundId: number;
}
export interface S2C_Gin_Result {
  order: number;
  win: number | null;
  roundId: number;
  collid: number | null;
  collnum: number | null;
  time: number | null;
  motherDayGift: number | null;
  halloweenCandy: number | null;
  newYearScore: number | null;
  newYearWinNum: number | null;
  diggingAddSpade: number | null;
  valentineAddFlower: number | null;
  joyParkCoinCount: number | null;
  hotAirMileageCount: number | null;
  hotAirDropRate: number | null;
  feedPetElementMap: KeyedList<number>;
  snakeChessDiggingcount: number | null;
}
export interface S2C_Gin_TourResult {
  heart: number;
  score: number;
  totalscore: number;
  pool: number;
  collid: number | null;
  collnum: number | null;
  mywins: number | null;
  gamescore: number;
  gametotal: number;
}
export interface S2C_Gin_Passpot {
  passadd: number;
  passfinal: number;
}
export interface S2C_Next {
  next_id: number;
  wait_time: number;
}
export interface UserCards {
  id: number;
  cards: KeyedList<number>;
  degree: number | null;
  num: number | null;
}
export interface S2C_Msg {
  id: number;
  msg: string;
  name: string;
}
export interface S2C_Gift {
  accept_id: KeyedList<number>;
  gift_id: number;
  send_id: number;
}
export interface S2C_Tip {
  id: number;
  chip: number;
}
export interface S2C_NativeAd {
  amount: number;
  chipload: string | null;
}
export interface S2C_Login {
  isbind: boolean;
  isnew: boolean | null;
  currentserver: string | null;
}
export interface S2C_ReconnectStatus {
  inRoom: boolean;
}
export interface S2C_DeleteUserApple {
  returnCode: number;
}
export interface S2C_SystemMessage {
  title: string | null;
  content: string | null;
  continueplay: boolean | null;
  messageframetype: number | null;
  styletype: number | null;
  oklink: string | null;
}
export interface S2C_Signin {
  continues_day: number | null;
  signinremain: number | null;
  chips: S2C_Common_Change | null;
  payedspin: S2C_SpinValue | null;
}
export interface S2C_SpinValue {
  coins: number;
  times: Common_IS;
  spincoins: KeyedList<number>;
  spintimes: KeyedList<Common_IS>;
}
export interface S2C_AdvChips {
  add_chips: number;
  final_chips: number;
}
export interface S2C_WatchAdvReward {
  advId: number;
}
export interface S2C_Summary {
  sumr: KeyedList<S2C_Summary.Sumr>;
}
export namespace S2C_Summary {
  export interface Sumr {
    name: string;
    hands: number;
    handsWin: number;
    score: number;
  }
}
export interface S2C_Rounds {
  roundr: KeyedList<S2C_Rounds.Roundr>;
}
export namespace S2C_Rounds {
  export interface Roundr {
    round: number;
    icon: number;
    name: string;
    score: number;
  }
}
export interface S2C_7_Friends {
  onlinefriend: KeyedList<S2C_7_Friends.S2C_7_Friend>;
  offlinefriend: KeyedList<S2C_7_Friends.S2C_7_Friend>;
}
export namespace S2C_7_Friends {
  export interface S2C_7_Friend {
    userinfo: S2C_Fri_UserInfo;
    roomName: string | null;
  }
}
export interface S2C_Coll_Friends {
  friends: KeyedList<S2C_Fri_UserInfo>;
}
export interface Add_Friend {
  type: number;
  num: number;
  userInfo: S2C_Common_UserInfo | null;
}
export interface S2C_CSL {
  lastId: number;
  chat: KeyedList<S2C_CSL.S2C_CustomerSerChat>;
}
export namespace S2C_CSL {
  export interface S2C_CustomerSerChat {
    time: number;
    isreply: boolean;
    content: string;
    id: number;
  }
}
export interface S2C_SendChat {
  lastId: number;
  messageId: number;
}
export interface S2C_Notificaitons {
  notifications: KeyedList<S2C_Notificaitons.S2C_Notificaiton>;
  chipsget: number;
}
export namespace S2C_Notificaitons {
  export interface S2C_Notificaiton {
    id: number;
    type: number;
    title: string;
    message: string;
    amount: number | null;
    senddate: number;
    expdate: number;
    isread: boolean;
    facebookid: string;
    amountL: number | null;
  }
}
export interface S2C_Notification_Result {
  is: KeyedList<number>;
  chips: S2C_Common_Change | null;
  diamond: S2C_Common_Change | null;
  coll: KeyedList<S2C_Common_Change>;
  chipsget: number;
}
export interface S2C_MP {
  games: number;
  won: number;
  bwin: number;
  winstreak: number;
  besthand: KeyedList<number>;
  hwin: number;
  levelbonus: S2C_Common_LevelBonus | null;
  createDate: number;
}
export interface S2C_Invite_Code {
  num: number;
  code: string;
  bonuses: KeyedList<number>;
  accpeted: number;
  isCode: boolean;
  hasInvited: boolean;
  bounsNum: KeyedList<number>;
  codeDays: number | null;
  codeBonus: number;
  invitedNum: number | null;
}
export interface S2C_Invited_Bonus {
  change: S2C_Common_Change;
  name: string;
}
export interface S2C_Invite_Bonus {
  change: S2C_Common_Change;
  type: number;
  name: string | null;
  continue: boolean | null;
  accpeted: number | null;
}
export interface S2C_PromoteBuy {
  id: number;
  goodid: number;
  privatetime: number | null;
  autosorttime: number | null;
}
export interface S2C_Add_Diamonds {
  addDiamonds: number;
  diamonds: number;
  buy: number;
}
export interface S2C_PromoteList {
  promotes: KeyedList<S2C_PromoteInfo>;
}
export interface S2C_PromoteInfo {
  id: number | null;
  name: string | null;
  time: number | null;
  uiConfig: string | null;
  ruleConfig: string | null;
  isWindow: boolean | null;
  icon: string | null;
  weight: number | null;
  goods: KeyedList<S2C_PromoteGoods>;
}
export interface S2C_PromoteGoods {
  id: number | null;
  product_id: string | null;
  totalCount: number | null;
  buyCount: number | null;
}
export interface SubsMsg {
  subs: KeyedList<SubsMsg.Subs>;
}
export namespace SubsMsg {
  export interface Subs {
    userId: number;
    orderId: string;
    isAuto: boolean;
    renewTime: number;
  }
}
export interface S2C_Subs_Profile {
  type: number;
  isAccept: boolean | null;
  chips: number | null;
  nextTime: number | null;
  renewTime: number | null;
  allAccept: number | null;
  orderId: string | null;
  nextType: number | null;
  nextStart: number | null;
  isAuto: boolean | null;
}
export interface Chips_Change {
  userId: number;
  chips: number;
  finalChips: number;
  type: number;
}
export interface S2C_Zone_Message {
  ginofflineai: string | null;
  exhangelist: S2C_Diamond_Exchanges | null;
  promotelist: S2C_PromoteList | null;
  notificationlist: S2C_Notificaitons | null;
  collectiongrouplist: S2C_Collection_Groups | null;
  iconlist: S2C_Icons | null;
  cardbacklist: S2C_Cardbacks | null;
  sceneslist: S2C_Scenes | null;
  gineffectlist: S2C_GinEffects | null;
  onlinebonus: S2C_OnlineBonus | null;
  advnum: number | null;
  broken: number | null;
  halloween: Common_IS | null;
  gintour: S2C_Gin_Tour | null;
  vipconfig: S2C_VIPS | null;
  thankgiving: Common_IS | null;
  collectionsrate: S2C_CollectionRates | null;
  limitTimeScene: S2C_Limit_Time_Scne | null;
  halloweenCard: Common_IS | null;
  christmasCard: Common_IS | null;
}
export interface S2C_Limit_Time_Scne {
  limitTimeScene: KeyedList<S2C_Limit_Time_Scne.Limit_Time_Scene>;
}
export namespace S2C_Limit_Time_Scne {
  export interface Limit_Time_Scene {
    id: number;
    endTime: number;
  }
}
export interface S2C_Diamond_Exchanges {
  list: KeyedList<S2C_Diamond_Exchanges.S2C_Diamond_Exchange>;
}
export namespace S2C_Diamond_Exchanges {
  export interface S2C_Diamond_Exchange {
    id: number;
    amount: number;
    time: number;
    type: number;
  }
}
export interface S2C_Collection_Groups {
  groups: KeyedList<S2C_Collection_Groups.S2C_Collection_Group>;
  unlockrate: number;
}
export namespace S2C_Collection_Groups {
  export interface S2C_Collection_Group {
    id: number;
    name: string;
    needs: number;
    rewardchip: number;
    rewarddiamand: number;
    rewardscenes: number;
    rewardcard: number;
    collected: boolean;
    locked: boolean;
    rewardautosort: number;
    rewardprivate: number;
  }
}
export interface S2C_CollectionRates {
  collrates: KeyedList<S2C_CollectionRates.S2C_LevelCollRates>;
}
export namespace S2C_CollectionRates {
  export interface S2C_LevelCollRates {
    level: number;
    weight: KeyedList<S2C_StartRates>;
  }
}
export interface S2C_StartRates {
  star: number;
  weight: number;
}
export interface S2C_Collections {
  id: number;
  cols: KeyedList<S2C_Collections.S2C_Collection>;
}
export namespace S2C_Collections {
  export interface S2C_Collection {
    id: number;
    needs: number;
    gets: number;
    price: number | null;
    channel: number;
    star: number | null;
  }
}
export interface S2C_CollALL {
  colls: S2C_Collections;
  autosorttime: number | null;
  privatetime: number | null;
  cardback: number | null;
  scene: number | null;
}
export interface S2C_Levelups {
  levels: KeyedList<S2C_Levelups.S2C_Levelup>;
  final: number;
}
export namespace S2C_Levelups {
  export interface S2C_Levelup {
    amount: number;
    otherbonus: Common_IS | null;
  }
}
export interface S2C_Icons {
  icons: KeyedList<S2C_Icons.S2C_Icon>;
}
export namespace S2C_Icons {
  export interface S2C_Icon {
    id: number;
    level: number;
    chips: number;
    diamond: number;
    unlocked: boolean;
  }
}
export interface S2C_Cardbacks {
  cardbacks: KeyedList<S2C_Cardbacks.S2C_Cardback>;
}
export namespace S2C_Cardbacks {
  export interface S2C_Cardback {
    id: number;
    level: number;
    chips: number;
    diamond: number;
    unlocked: boolean;
    other1: number | null;
    other2: string | null;
  }
}
export interface S2C_Scenes {
  scenes: KeyedList<S2C_Scenes.S2C_Scene>;
}
export namespace S2C_Scenes {
  export interface S2C_Scene {
    id: number;
    level: number;
    chips: number;
    diamond: number;
    unlocked: boolean;
    other1: number | null;
    other2: string | null;
  }
}
export interface S2C_GinEffects {
  gineffect: KeyedList<S2C_GinEffects.S2C_GinEffect>;
}
export namespace S2C_GinEffects {
  export interface S2C_GinEffect {
    id: number;
    level: number;
    chips: number;
    diamond: number;
    unlocked: boolean;
    other1: number | null;
    other2: string | null;
  }
}
export interface S2C_OnlineBonus {
  bonus: KeyedList<Common_IS>;
  cleartime: number;
}
export interface S2C_VIPS {
  levels: KeyedList<S2C_VIP>;
}
export interface S2C_VIP {
  level: number;
  paid: number;
  dailybonus: number | null;
  giftcount: number | null;
  scene: number | null;
  cardback: number | null;
  gineffct: number | null;
  gift1: number | null;
  gift2: number | null;
  point: number;
  onlinebonus: number | null;
  wheels: number | null;
  buying: number | null;
}
export interface S2C_Passport {
  opentime: number | null;
  endtime: number | null;
  point: number | null;
  isbuy: boolean | null;
  bonus: KeyedList<S2C_Passport.S2C_Passport_Bonus>;
  bonusclaimed: KeyedList<S2C_Passport_Bonusclaimed>;
  claimedall: boolean | null;
}
export namespace S2C_Passport {
  export interface S2C_Passport_Bonus {
    level: number;
    chips: number | null;
    extrachips: number | null;
    type: number | null;
    amount: number | null;
    extratype: number | null;
    extraamount: number | null;
  }
}
export interface S2C_Passport_Bonusclaimed {
  level: number;
  freecliam: boolean | null;
  extrabool: boolean | null;
}
export interface S2C_Pool_RummyList {
  leves: KeyedList<S2C_Pool_RummyList.S2C_Gin_Rummy>;
}
export namespace S2C_Pool_RummyList {
  export interface S2C_Gin_Rummy {
    gtype: number;
    rtype: number;
    betmin: number;
    betmax: number;
    maxplayers: number;
    roomlv: number;
    minchips: number;
    maxchips: number;
    rtp: number;
    ginbonus: number;
    undercutbonus: number;
  }
}
export interface C2S_Gin_Match {
  gtype: number;
  rtype: number;
  manual: boolean;
  score: number;
  bet: number;
  roomLv: number;
}
export interface S2C_Friends {
  onlinefabovebet: KeyedList<S2C_Friends.S2C_Friend>;
  onlinefunderbet: KeyedList<S2C_Friends.S2C_Friend>;
  offlinefriend: KeyedList<S2C_Friends.S2C_Friend>;
}
export namespace S2C_Friends {
  export interface S2C_Friend {
    userinfo: S2C_Fri_UserInfo;
    roomName: string | null;
  }
}
export interface S2C_Users {
  onlineusers: KeyedList<S2C_Base_UserInfo>;
}
export interface S2C_Send_Challenge {
  match: C2S_Gin_Match;
  sender: S2C_Base_UserInfo;
  matchId: number;
}
export interface JackpotMessage {
  pool: number;
  minus: number;
  name: string | null;
  mode: string;
}
export interface S2C_ALL_Jackpot {
  jackpot: KeyedList<JackpotMessage>;
}
export interface S2C_Gin_Tour {
  remiantime: number;
  fee: number;
  ingame: boolean;
  joingame: boolean;
  wins: number | null;
  score: number | null;
  heart: number | null;
  tourid: number;
  mylasttourid: number | null;
  lasttourid: number | null;
  lastremiantime: number | null;
  free: number | null;
}
export interface S2C_Gin_TourList {
  pool: number;
  scores: number;
  users: KeyedList<S2C_Gin_Tour_UserInfo>;
  tourid: number;
}
export interface S2C_Gin_TourGameResult {
  tourid: number;
  pool: number;
  scores: number;
  myscore: number | null;
  myrank: number | null;
  myheart: number | null;
  cliamed: boolean | null;
  users: KeyedList<S2C_Gin_Tour_UserInfo>;
}
export interface S2C_Gin_Tour_UserInfo {
  id: number;
  name: string;
  icon: string;
  newicon: string | null;
  facebookID: string;
  vip: number | null;
  score: number | null;
  online: boolean | null;
}
export interface S2C_Gin_TourConfig {
  pools: number;
  first: number;
  second: number;
  third: number;
  freestart: number | null;
  freeend: number | null;
}
export interface S2C_Christmas {
  taskgroups: KeyedList<S2C_Taskgroup>;
  starttime: number;
  endtime: number;
}
export interface S2C_Taskgroup {
  id: number;
  name: string;
  hard: number;
  status: number;
  price: number;
  product: string;
  tasks: KeyedList<S2C_Task>;
  reward: KeyedList<S2C_Reward>;
}
export interface S2C_Reward {
  type: number;
  count: number;
}
export interface S2C_Task {
  id: number;
  name: string;
  total: number;
  finish: number | null;
}
export interface S2C_Taskgroups {
  taskgroups: KeyedList<S2C_Taskgroup>;
  starttime: number;
  endtime: number;
  key: string;
}
export interface S2C_ClaimTaskgroup {
  id: number;
  key: string;
}
export interface S2C_Dotask {
  type: string;
  count: number;
}
export interface S2C_Motherday {
  endtime: number;
  flowers: number;
  level: number;
  upto: KeyedList<string>;
}
export interface S2C_ClaimMotherday {
  reward: KeyedList<S2C_Reward>;
  gifts: number;
  flowers: number;
}
export interface S2C_HalloweenActivity {
  endtime: number;
  candies: number;
  halloweenGift: KeyedList<HalloweenGift>;
}
export interface HalloweenGift {
  giftId: number;
  status: number;
  consume: number;
  reward: KeyedList<S2C_Reward>;
}
export interface S2C_ClaimHalloweenActivity {
  giftId: number;
  candies: number;
}
export interface S2C_ThanksDayActivity {
  endtime: number;
  candies: number;
  thanksDaygift: KeyedList<ThanksDayGift>;
}
export interface ThanksDayGift {
  giftId: number;
  status: number;
  consume: number;
  reward: KeyedList<S2C_Reward>;
}
export interface S2C_ClaimThanksDayActivity {
  giftId: number;
  candies: number;
}
export interface S2C_EasterActivity {
  endtime: number;
  candies: number;
  eastergift: KeyedList<EasterGift>;
}
export interface EasterGift {
  giftId: number;
  status: number;
  consume: number;
  reward: KeyedList<S2C_Reward>;
  goldList: KeyedList<S2C_Reward>;
}
export interface S2C_ClaimEasterActivity {
  giftId: number;
  candies: number;
  goldList: KeyedList<number>;
}
export interface S2C_GetNewYearAct {
  endTime: number;
  curScore: number | null;
  curWinNum: number | null;
  claimBoxGift: boolean | null;
  curRankGroupId: number | null;
  skinId: number | null;
}
export interface S2C_ClaimNewYearBoxGift {
  claimBoxGift: boolean;
}
export interface RealEstateRankInfo {
  name: string;
  faceId: string;
  score: number;
  userId: number;
  rank: number;
}
export interface RealEstateRankReward {
  maxRank: number;
  rewardNum: number;
  diamondNum: number;
  minRank: number;
}
export interface S2C_OpenNewYearRank {
  curRank: number;
  rankInfo: KeyedList<RealEstateRankInfo>;
  rankReward: KeyedList<RealEstateRankReward>;
}
export interface S2C_NewYearRewardPop {
  rankInfo: KeyedList<RealEstateRankInfo>;
  rankReward: KeyedList<RealEstateRankReward>;
  curRank: number;
  maxScore: number;
}
export interface S2C_ClaimNewYearReward {
  rankReward: RealEstateRankReward;
  curRank: number;
}
export interface S2C_GetDiggingAct {
  endTime: number;
  spadeCount: number | null;
  curSceneId: number | null;
  claimBoxGift: boolean | null;
  diggingInfo: KeyedList<DiggingInfoMessage>;
  claimInitReward: boolean | null;
}
export interface S2C_ClaimInitDiggingReward {
  diggingCount: number;
}
export interface DiggingInfoMessage {
  pos: number | null;
  showId: number | null;
  claim: boolean | null;
}
export interface S2C_ClaimDiggingActBoxGift {
  claimBoxGift: boolean;
}
export interface S2C_UnlockDiggingPos {
  pos: number | null;
  claim: boolean | null;
  getPassKey: boolean | null;
  addSpadeCount: number | null;
  rewardId: number | null;
  rewardNum: number | null;
}
export interface S2C_GetAllAct {
  actInfo: KeyedList<S2C_GetAllAct.ActInfo>;
}
export namespace S2C_GetAllAct {
  export interface ActInfo {
    actId: number | null;
    startTime: number | null;
    endTime: number | null;
  }
}
export interface KeyMapMessage {
  key: number | null;
  value: number | null;
}
export interface S2C_GetValentineAct {
  endTime: number | null;
  curFlowers: number | null;
  curSceneId: number | null;
  claimBoxGift: boolean | null;
  passKeyList: KeyedList<number>;
  flowersConsumeList: KeyedList<number>;
}
export interface S2C_ClaimValentineReward {
  claimValentineFlower: boolean;
  passKeyList: KeyedList<number>;
  curFlowers: number | null;
  rewardId: number | null;
  rewardNum: number | null;
  passFlag: boolean | null;
  tempRewardMessageList: KeyedList<S2C_ClaimValentineReward.TempRewardMessage>;
}
export namespace S2C_ClaimValentineReward {
  export interface TempRewardMessage {
    rewardId: number | null;
    rewardNum: number | null;
  }
}
export interface S2C_ClaimValentineBoxGift {
  claimBoxGift: boolean;
}
export interface S2C_GetJoyParkAct {
  endTime: number | null;
  joyCoinCount: number | null;
  curSceneId: number | null;
  claimBoxGift: boolean | null;
  claimPosList: KeyedList<number>;
  claimInitReward: boolean | null;
  boxCount: number | null;
}
export interface S2C_ClaimJoyParkActActBoxGift {
  claimBoxGift: boolean;
}
export interface S2C_UnlockJoyParkActPos {
  pos: number | null;
  claim: boolean | null;
  rewardId: number | null;
  rewardNum: number | null;
  isPass: boolean | null;
  passReward: number | null;
}
export interface S2C_ClaimInitJoyParkActReward {
  joyCoinCount: number;
}
export interface S2C_GetHotAirBallAct {
  endTime: number | null;
  mileageCount: number | null;
  step: number | null;
  firstScenePosMsg: KeyedList<HotAirBallPosMsg>;
  hasStepBox: boolean | null;
  mileageMul: number | null;
  commonScenePosMsg: KeyedList<HotAirBallPosMsg>;
  claimInitReward: boolean | null;
  actTotalGold: number | null;
  dropRate: number | null;
}
export interface HotAirBallPosMsg {
  pos: number | null;
  showId: number | null;
  stopFlag: boolean | null;
}
export interface S2C_HotAirBallActFly {
  mileageCount: number | null;
  flyStep: number | null;
  finalStep: number | null;
  hotAirBallFlyReward: KeyedList<HotAirBallFlyReward>;
}
export interface HotAirBallFlyReward {
  pos: number | null;
  flyReward: KeyedList<KeyMapMessage>;
}
export interface S2C_ClaimHotAirActStepBox {
  claimBoxGift: boolean;
  boxReward: KeyedList<KeyMapMessage>;
}
export interface S2C_ClaimInitHotAirActMileage {
  mileageCount: number;
}
export interface S2C_GetFeedPetAct {
  endTime: number | null;
  elementMap: KeyedList<KeyMapMessage>;
  curUnlockPetLevel: number | null;
  petFeedNumMap: KeyedList<KeyMapMessage>;
  maxKindPet: number | null;
  feedPetDetailMsg: KeyedList<FeedPetDetailMsg>;
  refreshTime: number | null;
  boxStatusMap: KeyedList<KeyMapMessage>;
  feedPetLevelInfoMsg: KeyedList<FeedPetLevelInfoMsg>;
  actTotalGold: number | null;
  claimInitReward: boolean | null;
}
export interface S2C_RefreshFeedPetInfo {
  feedPetDetailMsg: KeyedList<FeedPetDetailMsg>;
}
export interface FeedPetLevelInfoMsg {
  level: number | null;
  elementMap: KeyedList<KeyMapMessage>;
  goldLimit: number | null;
  needDiamond: number | null;
  singleTime: number | null;
  singleGold: number | null;
}
export interface FeedPetDetailMsg {
  id: number | null;
  level: number | null;
  gold: number | null;
  updateTime: number | null;
}
export interface S2C_BornFeedPet {
  id: number | null;
  level: number | null;
  newFeedMsg: FeedPetDetailMsg | null;
  consumeDiamond: number | null;
}
export interface S2C_ClaimInitFeedPetAct {
  feedPetElementMap: KeyedList<number>;
}
export interface S2C_ClaimFeedPetActBox {
  claimBoxGift: boolean;
  reward: KeyedList<KeyMapMessage>;
  posId: number | null;
}
export interface S2C_ClaimFeedPetActGold {
  claimGoldGift: boolean;
  reward: KeyedList<KeyMapMessage>;
  feedPetDetailMsg: KeyedList<FeedPetDetailMsg>;
  feedPetLevel: number | null;
  actTotalGold: number | null;
}
export interface S2C_GetSnakeChessAct {
  endTime: number | null;
  curStarCount: number | null;
  curDiggingCount: number | null;
  boxStatusMap: KeyedList<KeyMapMessage>;
  passReward: KeyedList<KeyMapMessage>;
  curScene: number | null;
  snakeChessInfoMsg: KeyedList<SnakeChessInfoMsg>;
  curPos: number | null;
  claimInitReward: boolean | null;
  hasPassSceneReward: boolean | null;
  lastPassReward: KeyedList<KeyMapMessage>;
}
export interface SnakeChessInfoMsg {
  posId: number | null;
  showId: number | null;
}
export interface S2C_SnakeChessActDigging {
  curPos: number | null;
  diggingNumber: number | null;
  curStarCount: number | null;
  curDiggingCount: number | null;
  passScene: boolean | null;
}
export interface S2C_ClaimSnakeChessActBox {
  claimBoxGift: boolean;
  reward: KeyedList<KeyMapMessage>;
  posId: number | null;
}
export interface S2C_ClaimInitSnakeChessAct {
  diggingCount: number;
}
export interface S2C_ClaimSnakeChessPassScene {
  claimStatus: boolean | null;
  passReward: KeyedList<KeyMapMessage>;
}
export interface S2C_GetGoldPromotionAct {
  endTime: number | null;
  curUnlockPos: number | null;
  goldPromotionBoxInfoMsgList: KeyedList<GoldPromotionBoxInfoMsg>;
}
export interface GoldPromotionBoxInfoMsg {
  id: number | null;
  type: number | null;
  iapId: string | null;
  passReward: KeyedList<KeyMapMessage>;
  price: number | null;
  vipPoint: number | null;
}
export interface S2C_ClaimGoldPromotion {
  goldPromotionBoxInfoMsg: GoldPromotionBoxInfoMsg | null;
  curUnlockPos: number | null;
}
export interface S2C_GetLevelPromotionInfo {
  levelGoodList: KeyedList<S2C_GetLevelPromotionInfo.LevelPromotionMsg>;
  vPointGoodList: KeyedList<S2C_GetLevelPromotionInfo.LevelPromotionMsg>;
  chipsGoodList: KeyedList<S2C_GetLevelPromotionInfo.LevelPromotionMsg>;
  goldPromotionBoxInfoMsg: KeyedList<GoldPromotionBoxInfoMsg>;
}
export namespace S2C_GetLevelPromotionInfo {
  export interface LevelPromotionMsg {
    key: number | null;
    valueList: KeyedList<number>;
  }
}
export interface S2C_GetTreasurePromotionAct {
  endTime: number | null;
  curUnlockPos: number | null;
  promotionBoxInfoMsgList: KeyedList<TreasurePromotionBoxInfoMsg>;
}
export interface TreasurePromotionBoxInfoMsg {
  id: number | null;
  iapId: string | null;
  passReward: KeyedList<KeyMapMessage>;
  price: number | null;
  vipPoint: number | null;
  rebateRate: number | null;
}
export interface S2C_GetZaduPromotionAct {
  endTime: number | null;
  curRebatePos: number | null;
  promotionBoxInfoMsgList: KeyedList<ZaduPromotionBoxInfoMsg>;
  rebateRateList: KeyedList<number>;
  buyGoodIdList: KeyedList<number>;
}
export interface ZaduPromotionBoxInfoMsg {
  id: number | null;
  iapId: string | null;
  passReward: KeyedList<KeyMapMessage>;
  price: number | null;
  vipPoint: number | null;
}
/** Every message by its name. */
export interface Messages {
  Common_I: Common_I;
  Common_L: Common_L;
  Common_S: Common_S;
  Common_Boolean: Common_Boolean;
  Common_IS: Common_IS;
  Common_LS: Common_LS;
  Common_Booleans: Common_Booleans;
  Common_SS: Common_SS;
  Common_F: Common_F;
  S2C_Common_Message: S2C_Common_Message;
  S2C_Common_Change: S2C_Common_Change;
  S2C_Common_ExpBar: S2C_Common_ExpBar;
  S2C_Common_UserInfo: S2C_Common_UserInfo;
  S2C_Base_UserInfo: S2C_Base_UserInfo;
  S2C_Fri_UserInfo: S2C_Fri_UserInfo;
  S2C_Common_LevelBonus: S2C_Common_LevelBonus;
  S2C_Task_Completed: S2C_Task_Completed;
  Sfstranslate: Sfstranslate;
  C2STrack: C2STrack;
  S2C_Rummy_Join: S2C_Rummy_Join;
  S2C_Rummy_Next: S2C_Rummy_Next;
  S2C_Rummy_Start: S2C_Rummy_Start;
  S2C_Rummy_Drop: S2C_Rummy_Drop;
  S2C_Rummy_Draw: S2C_Rummy_Draw;
  S2C_Rummy_Discard: S2C_Rummy_Discard;
  Group: Group;
  S2C_Rummy_Declare: S2C_Rummy_Declare;
  S2C_Rummy_ShowIntegral: S2C_Rummy_ShowIntegral;
  S2C_Rummy_End: S2C_Rummy_End;
  S2C_Gin_Result: S2C_Gin_Result;
  S2C_Gin_TourResult: S2C_Gin_TourResult;
  S2C_Gin_Passpot: S2C_Gin_Passpot;
  S2C_Next: S2C_Next;
  UserCards: UserCards;
  S2C_Msg: S2C_Msg;
  S2C_Gift: S2C_Gift;
  S2C_Tip: S2C_Tip;
  S2C_NativeAd: S2C_NativeAd;
  S2C_Login: S2C_Login;
  S2C_ReconnectStatus: S2C_ReconnectStatus;
  S2C_DeleteUserApple: S2C_DeleteUserApple;
  S2C_SystemMessage: S2C_SystemMessage;
  S2C_Signin: S2C_Signin;
  S2C_SpinValue: S2C_SpinValue;
  S2C_AdvChips: S2C_AdvChips;
  S2C_WatchAdvReward: S2C_WatchAdvReward;
  S2C_Summary: S2C_Summary;
  S2C_Rounds: S2C_Rounds;
  S2C_7_Friends: S2C_7_Friends;
  S2C_Coll_Friends: S2C_Coll_Friends;
  Add_Friend: Add_Friend;
  S2C_CSL: S2C_CSL;
  S2C_SendChat: S2C_SendChat;
  S2C_Notificaitons: S2C_Notificaitons;
  S2C_Notification_Result: S2C_Notification_Result;
  S2C_MP: S2C_MP;
  S2C_Invite_Code: S2C_Invite_Code;
  S2C_Invited_Bonus: S2C_Invited_Bonus;
  S2C_Invite_Bonus: S2C_Invite_Bonus;
  S2C_PromoteBuy: S2C_PromoteBuy;
  S2C_Add_Diamonds: S2C_Add_Diamonds;
  S2C_PromoteList: S2C_PromoteList;
  S2C_PromoteInfo: S2C_PromoteInfo;
  S2C_PromoteGoods: S2C_PromoteGoods;
  SubsMsg: SubsMsg;
  S2C_Subs_Profile: S2C_Subs_Profile;
  Chips_Change: Chips_Change;
  S2C_Zone_Message: S2C_Zone_Message;
  S2C_Limit_Time_Scne: S2C_Limit_Time_Scne;
  S2C_Diamond_Exchanges: S2C_Diamond_Exchanges;
  S2C_Collection_Groups: S2C_Collection_Groups;
  S2C_CollectionRates: S2C_CollectionRates;
  S2C_StartRates: S2C_StartRates;
  S2C_Collections: S2C_Collections;
  S2C_CollALL: S2C_CollALL;
  S2C_Levelups: S2C_Levelups;
  S2C_Icons: S2C_Icons;
  S2C_Cardbacks: S2C_Cardbacks;
  S2C_Scenes: S2C_Scenes;
  S2C_GinEffects: S2C_GinEffects;
  S2C_OnlineBonus: S2C_OnlineBonus;
  S2C_VIPS: S2C_VIPS;
  S2C_VIP: S2C_VIP;
  S2C_Passport: S2C_Passport;
  S2C_Passport_Bonusclaimed: S2C_Passport_Bonusclaimed;
  S2C_Pool_RummyList: S2C_Pool_RummyList;
  C2S_Gin_Match: C2S_Gin_Match;
  S2C_Friends: S2C_Friends;
  S2C_Users: S2C_Users;
  S2C_Send_Challenge: S2C_Send_Challenge;
  JackpotMessage: JackpotMessage;
  S2C_ALL_Jackpot: S2C_ALL_Jackpot;
  S2C_Gin_Tour: S2C_Gin_Tour;
  S2C_Gin_TourList: S2C_Gin_TourList;
  S2C_Gin_TourGameResult: S2C_Gin_TourGameResult;
  S2C_Gin_Tour_UserInfo: S2C_Gin_Tour_UserInfo;
  S2C_Gin_TourConfig: S2C_Gin_TourConfig;
  S2C_Christmas: S2C_Christmas;
  S2C_Taskgroup: S2C_Taskgroup;
  S2C_Reward: S2C_Reward;
  S2C_Task: S2C_Task;
  S2C_Taskgroups: S2C_Taskgroups;
  S2C_ClaimTaskgroup: S2C_ClaimTaskgroup;
  S2C_Dotask: S2C_Dotask;
  S2C_Motherday: S2C_Motherday;
  S2C_ClaimMotherday: S2C_ClaimMotherday;
  S2C_HalloweenActivity: S2C_HalloweenActivity;
  HalloweenGift: HalloweenGift;
  S2C_ClaimHalloweenActivity: S2C_ClaimHalloweenActivity;
  S2C_ThanksDayActivity: S2C_ThanksDayActivity;
  ThanksDayGift: ThanksDayGift;
  S2C_ClaimThanksDayActivity: S2C_ClaimThanksDayActivity;
  S2C_EasterActivity: S2C_EasterActivity;
  EasterGift: EasterGift;
  S2C_ClaimEasterActivity: S2C_ClaimEasterActivity;
  S2C_GetNewYearAct: S2C_GetNewYearAct;
  S2C_ClaimNewYearBoxGift: S2C_ClaimNewYearBoxGift;
  RealEstateRankInfo: RealEstateRankInfo;
  RealEstateRankReward: RealEstateRankReward;
  S2C_OpenNewYearRank: S2C_OpenNewYearRank;
  S2C_NewYearRewardPop: S2C_NewYearRewardPop;
  S2C_ClaimNewYearReward: S2C_ClaimNewYearReward;
  S2C_GetDiggingAct: S2C_GetDiggingAct;
  S2C_ClaimInitDiggingReward: S2C_ClaimInitDiggingReward;
  DiggingInfoMessage: DiggingInfoMessage;
  S2C_ClaimDiggingActBoxGift: S2C_ClaimDiggingActBoxGift;
  S2C_UnlockDiggingPos: S2C_UnlockDiggingPos;
  S2C_GetAllAct: S2C_GetAllAct;
  KeyMapMessage: KeyMapMessage;
  S2C_GetValentineAct: S2C_GetValentineAct;
  S2C_ClaimValentineReward: S2C_ClaimValentineReward;
  S2C_ClaimValentineBoxGift: S2C_ClaimValentineBoxGift;
  S2C_GetJoyParkAct: S2C_GetJoyParkAct;
  S2C_ClaimJoyParkActActBoxGift: S2C_ClaimJoyParkActActBoxGift;
  S2C_UnlockJoyParkActPos: S2C_UnlockJoyParkActPos;
  S2C_ClaimInitJoyParkActReward: S2C_ClaimInitJoyParkActReward;
  S2C_GetHotAirBallAct: S2C_GetHotAirBallAct;
  HotAirBallPosMsg: HotAirBallPosMsg;
  S2C_HotAirBallActFly: S2C_HotAirBallActFly;
  HotAirBallFlyReward: HotAirBallFlyReward;
  S2C_ClaimHotAirActStepBox: S2C_ClaimHotAirActStepBox;
  S2C_ClaimInitHotAirActMileage: S2C_ClaimInitHotAirActMileage;
  S2C_GetFeedPetAct: S2C_GetFeedPetAct;
  S2C_RefreshFeedPetInfo: S2C_RefreshFeedPetInfo;
  FeedPetLevelInfoMsg: FeedPetLevelInfoMsg;
  FeedPetDetailMsg: FeedPetDetailMsg;
  S2C_BornFeedPet: S2C_BornFeedPet;
  S2C_ClaimInitFeedPetAct: S2C_ClaimInitFeedPetAct;
  S2C_ClaimFeedPetActBox: S2C_ClaimFeedPetActBox;
  S2C_ClaimFeedPetActGold: S2C_ClaimFeedPetActGold;
  S2C_GetSnakeChessAct: S2C_GetSnakeChessAct;
  SnakeChessInfoMsg: SnakeChessInfoMsg;
  S2C_SnakeChessActDigging: S2C_SnakeChessActDigging;
  S2C_ClaimSnakeChessActBox: S2C_ClaimSnakeChessActBox;
  S2C_ClaimInitSnakeChessAct: S2C_ClaimInitSnakeChessAct;
  S2C_ClaimSnakeChessPassScene: S2C_ClaimSnakeChessPassScene;
  S2C_GetGoldPromotionAct: S2C_GetGoldPromotionAct;
  GoldPromotionBoxInfoMsg: GoldPromotionBoxInfoMsg;
  S2C_ClaimGoldPromotion: S2C_ClaimGoldPromotion;
  S2C_GetLevelPromotionInfo: S2C_GetLevelPromotionInfo;
  S2C_GetTreasurePromotionAct: S2C_GetTreasurePromotionAct;
  TreasurePromotionBoxInfoMsg: TreasurePromotionBoxInfoMsg;
  S2C_GetZaduPromotionAct: S2C_GetZaduPromotionAct;
  ZaduPromotionBoxInfoMsg: ZaduPromotionBoxInfoMsg;
}
