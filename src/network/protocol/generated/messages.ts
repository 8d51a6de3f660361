// Made from resources/Proto by its compile.js: change the schemas and run it again.

import type { WireCardId } from '#data/cards';
import type { KeyedList } from '#data/TableUtil';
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
  /** For the player to read */
  mess: string;
  /** The command that is answered */
  stage: string;
  /** Absent on success and where an error has no code */
  errorcode: number | null;
  time: number | null;
}

export interface S2C_Common_Change {
  /** Amount added (negative when taken) */
  change: number;
  /** Balance after the change */
  final: number;
}

export interface S2C_Common_ExpBar {
  /** Experience gained within the current level */
  exp1: number | null;
  /** Experience that the current level needs for the next */
  exp2: number | null;
  level: number;
}

/** What is marked as own is only told to the player himself. */
export interface S2C_Common_UserInfo {
  id: number;
  name: string;
  /** -1: the picture of the social network */
  icon: string;
  /** Social-network id, used only to fetch that picture */
  facebookID: string;
  chips: number;
  level: number;
  friendsCount: number | null;
  /** Own; experience within the current level */
  exp1: number | null;
  /** Own; experience that the current level needs */
  exp2: number | null;
  /** Two-letter country code */
  country: string | null;
  handsNum: number | null;
  ginNum: number | null;
  knockNum: number | null;
  undercutNum: number | null;
  /** Largest single win */
  maxWin: number | null;
  handsWin: number | null;
  giftReceived: number | null;
  /** Collection books completed */
  collectionCompleted: number | null;
  diamonds: number;
  /** Own; time at which private tables lock again */
  privateexp: number | null;
  /** Own; the level before the level-up rewards not yet claimed */
  lastlevel: number | null;
  /** Own; time at which auto sort locks again */
  autosortexp: number | null;
  createDate: number | null;
  /** Diamonds that a name change costs */
  namechange: number | null;
  /** Seconds online today, for the online bonus */
  onlinetime: number | null;
  /** Id of the last online bonus claimed */
  bonusforot: number | null;
  vip: number | null;
  /** Own; payment made within the current VIP level */
  vip1: number | null;
  /** Own; payment that the next VIP level needs */
  vip2: number | null;
  noadds: boolean | null;
  /** Own; time at which the discard reader locks again */
  showcardsexp: number | null;
  /** Coins in the piggy bank */
  moneybox: number | null;
}

export interface S2C_Base_UserInfo {
  id: number;
  name: string;
  icon: string;
  /** Newer head-icon value; when absent, icon applies */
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
  /** 1 social-network friend, 2 friend made in the game */
  relation: number;
  chips: number;
  level: number | null;
  /** Coins were already given to this friend today */
  sendchip: boolean | null;
}

export interface S2C_Common_LevelBonus {
  /** Level that carries a special reward */
  level: number;
  /** That reward in coins */
  bonus: number;
}

export interface S2C_Task_Completed {
  /** Position of the task in its list */
  order: number;
  type: number;
}

export interface Sfstranslate {
  tbl: KeyedList<Sfstranslate.Sfstable>;
  isbool: KeyedList<boolean>;
  isint: KeyedList<number>;
  isstr: KeyedList<string>;
  /** Nested objects as text */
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
  /** Player id of the player to act next */
  nextId: number | null;
  /** The cards of the discard pile; the last one is the top card */
  commonCard: KeyedList<WireCardId>;
  /** The up-card turned at the start of the hand */
  upcardCard: WireCardId | null;
  players: KeyedList<S2C_Rummy_Join.Player>;
  roundId: number | null;
  /** Cards left in the stock */
  leftover: number | null;
  isStart: boolean;
  /** Seconds left for the current action, or before the start when the hand has not started */
  remainTime: number | null;
  /** Collection card to be won in this hand */
  collid: number | null;
  /** The receiver's own */
  cards: KeyedList<WireCardId>;
  /** The hand is still in its first turn */
  isFirst: boolean | null;
  /** Table state: 0 none, 1 waiting for the pass decision, 2 waiting for a draw, 3 waiting for a discard, 5 waiting for the other player's final groups, 6 ended */
  status: number | null;
  /** By player id, player 1 first */
  isready: KeyedList<boolean>;
}
export namespace S2C_Rummy_Join {
  export interface Player {
    playerId: number;
    /** Points settled so far in this game; absent while the player's hand goes on */
    score: number | null;
    /** The user variable "st" */
    status: number | null;
    /** Number of turns the player let time out */
    overtime: number | null;
  }
}

export interface S2C_Rummy_Next {
  /** Player id of the player to act; -1 when every player has declared */
  next_id: number;
  /** Seconds the player has for this action */
  wait_time: number;
  roundId: number;
  /** Seconds of the first phase of the turn, included in wait_time */
  firstTime: number | null;
}

export interface S2C_Rummy_Start {
  bankerId: number;
  /** The receiver's own */
  cards: KeyedList<WireCardId>;
  /** Top card of the discard pile */
  commonCard: WireCardId;
  /** In the order of their seats */
  playersId: KeyedList<number>;
  roundId: number;
  /** Cards left in the stock */
  leftover: number;
  /** Collection card to be won in this hand */
  collid: number | null;
  /** Coins added to the piggy bank by this hand */
  moneyboxadd: number | null;
  /** Coins in the piggy bank after the addition */
  moneyboxtotal: number | null;
}

export interface S2C_Rummy_Drop {
  playerId: number;
  roundId: number;
  /** What the loser is charged, as a negative number */
  num: number | null;
}

export interface S2C_Rummy_Draw {
  playerId: number;
  /** True: from the stock, false: from the discard pile */
  style: boolean;
  /** Only the one who drew is told */
  card: WireCardId | null;
  roundId: number;
  /** Cards left in the stock */
  leftover: number | null;
  /** The new top of the discard pile, when it was drawn from */
  topdiscard: WireCardId | null;
  /** The server drew, because time was up */
  overtime: boolean | null;
}

export interface S2C_Rummy_Discard {
  playerId: number;
  /** The discarded card, now the top of the discard pile */
  card: WireCardId;
  roundId: number;
  /** The server discarded, because time was up */
  overtime: boolean | null;
}

export interface Group {
  /** 1 run, 2 set of a kind, 3 deadwood */
  style: number;
  cards: KeyedList<WireCardId>;
}

export interface S2C_Rummy_Declare {
  playerId: number;
  /** False: the claim was wrong */
  result: boolean | null;
  roundId: number;
  /** What the loser is charged, as a negative number */
  num: number | null;
}

export interface S2C_Rummy_ShowIntegral {
  /** The outcome of every player of the hand */
  results: KeyedList<S2C_Rummy_ShowIntegral.GinResult>;
  roundId: number;
  knockId: number;
  /** Seconds during which the hand's result is shown */
  time: number | null;
}
export namespace S2C_Rummy_ShowIntegral {
  export interface GinLayoff {
    /** Whose group receives the cards */
    playerId: number;
    /** Its place among the groups of that player, from 1 */
    groupIdx: number;
    /** The cards that can be laid off on it */
    cards: KeyedList<WireCardId>;
  }
  export interface GinResult {
    playerId: number;
    /** Deadwood points */
    num: number;
    group: KeyedList<Group>;
    userId: number;
    finalscore: number | null;
    /** Points won by undercut */
    undercut: number | null;
    /** Points won by gin */
    gin: number | null;
    /** What this player lays off on the groups of the other */
    layoffs: KeyedList<S2C_Rummy_ShowIntegral.GinLayoff>;
  }
}

export interface S2C_Rummy_End {
  exp: number;
  expbar: S2C_Common_ExpBar;
  roundId: number;
}

export interface S2C_Gin_Result {
  /** 1 for the winner */
  order: number;
  win: number | null;
  roundId: number;
  collid: number | null;
  collnum: number | null;
  /** Seconds that the end of the game is shown; 10 without it */
  time: number | null;
  motherDayGift: number | null;
  halloweenCandy: number | null;
  newYearScore: number | null;
  newYearWinNum: number | null;
  diggingAddSpade: number | null;
  valentineAddFlower: number | null;
  joyParkCoinCount: number | null;
  hotAirMileageCount: number | null;
  /** As dropRate of S2C_GetHotAirBallAct */
  hotAirDropRate: number | null;
  /** Earth, wind, water, fire */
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
  /** Points of this game */
  gamescore: number;
  /** With the bonus for winning in a row */
  gametotal: number;
}

export interface S2C_Gin_Passpot {
  passadd: number;
  passfinal: number;
}

export interface S2C_Next {
  /** Player id of the player to act */
  next_id: number;
  /** Seconds that player has */
  wait_time: number;
}

export interface UserCards {
  id: number;
  cards: KeyedList<number>;
  /** Rank level of the hand */
  degree: number | null;
  /** Times a rank level was used */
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
  /** 0: show an ad; any other value: the offer's amount */
  amount: number;
  /** Payload text to return with "claimnativeAd" */
  chipload: string | null;
}

export interface S2C_Login {
  /** The account is bound to a social-network or Apple identity */
  isbind: boolean;
  /** The user was created by this login */
  isnew: boolean | null;
  currentserver: string | null;
}

export interface S2C_ReconnectStatus {
  /** The player is seated in a room */
  inRoom: boolean;
}

export interface S2C_DeleteUserApple {
  /** 0 done; 1 wrong user id, nothing deleted */
  returnCode: number;
}

export interface S2C_SystemMessage {
  title: string | null;
  content: string | null;
  /** The player may go on playing */
  continueplay: boolean | null;
  /** Kind of message box */
  messageframetype: number | null;
  /** 1 broadcast, 2 popup */
  styletype: number | null;
  /** Link opened by the OK button */
  oklink: string | null;
}

export interface S2C_Signin {
  /** Consecutive days signed in */
  continues_day: number | null;
  /** Seconds until the next sign-in */
  signinremain: number | null;
  chips: S2C_Common_Change | null;
  payedspin: S2C_SpinValue | null;
}

export interface S2C_SpinValue {
  /** Base coin reward */
  coins: number;
  /** The VIP level that the multiplier takes, then the multiplier */
  times: Common_IS;
  /** The base coin values of the wheel's segments */
  spincoins: KeyedList<number>;
  /** As times, for each segment */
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
    /** With "#fri", "#pri" or "#tou" at its end for a friend's, private or tournament room */
    roomName: string | null;
  }
}

export interface S2C_Coll_Friends {
  friends: KeyedList<S2C_Fri_UserInfo>;
}

export interface Add_Friend {
  /** 1 done, 2 the own list of friends is full, 3 the other user's is */
  type: number;
  /** The other user's id, or with a full list the most friends that one can have */
  num: number;
  userInfo: S2C_Common_UserInfo | null;
}

export interface S2C_CSL {
  /** Id of the newest message */
  lastId: number;
  chat: KeyedList<S2C_CSL.S2C_CustomerSerChat>;
}
export namespace S2C_CSL {
  export interface S2C_CustomerSerChat {
    time: number;
    /** True a reply of the service, false a message of the player */
    isreply: boolean;
    content: string;
    id: number;
  }
}

export interface S2C_SendChat {
  /** Id of the newest message; 0 when sending failed */
  lastId: number;
  messageId: number;
}

export interface S2C_Notificaitons {
  notifications: KeyedList<S2C_Notificaitons.S2C_Notificaiton>;
  /** How many coin gifts were claimed */
  chipsget: number;
}
export namespace S2C_Notificaitons {
  export interface S2C_Notificaiton {
    id: number;
    /** 0 reward, 1 plain message, 2 request for a collection card, 3 gift of one, 4 coins, 5 diamonds, 6 auto sort, 7 private tables, 8 discard reader, 9 suit, 10 one card of a collection book, 99 several rewards */
    type: number;
    /** Or the name of the user who asks for a card */
    title: string;
    /** Or the head icon of the sender; with type 99 the rewards as "type=amount;type=amount" */
    message: string;
    /** Coins, or the id of a collection card */
    amount: number | null;
    senddate: number;
    /** Seconds until it expires: no point in time */
    expdate: number;
    /** Read or claimed */
    isread: boolean;
    /** Social-network id of the sender, for the picture */
    facebookid: string;
    /** User id of the one who asks */
    amountL: number | null;
  }
}

export interface S2C_Notification_Result {
  is: KeyedList<number>;
  chips: S2C_Common_Change | null;
  diamond: S2C_Common_Change | null;
  /** Collection cards received: change the card id, final the count */
  coll: KeyedList<S2C_Common_Change>;
  /** How many coin gifts were claimed */
  chipsget: number;
}

export interface S2C_MP {
  games: number;
  won: number;
  /** Largest coin win */
  bwin: number;
  winstreak: number;
  /** Best hand */
  besthand: KeyedList<number>;
  /** Largest coin balance held */
  hwin: number;
  /** The next level with a special reward */
  levelbonus: S2C_Common_LevelBonus | null;
  createDate: number;
}

export interface S2C_Invite_Code {
  /** Times the code was used */
  num: number;
  code: string;
  /** Coins given at each count of invitations */
  bonuses: KeyedList<number>;
  /** How many count rewards were claimed */
  accpeted: number;
  /** A reward can be claimed */
  isCode: boolean;
  /** Some user has used the code */
  hasInvited: boolean;
  /** The counts of invitations that give a reward */
  bounsNum: KeyedList<number>;
  /** Days left in which the code can be used */
  codeDays: number | null;
  /** Coins that a user gets for entering a code */
  codeBonus: number;
  /** Uses of the code whose reward was not claimed yet */
  invitedNum: number | null;
}

export interface S2C_Invited_Bonus {
  change: S2C_Common_Change;
  /** The name of the code's owner */
  name: string;
}

export interface S2C_Invite_Bonus {
  change: S2C_Common_Change;
  /** As in the request: 1 for one invited user, 2 for a count of them */
  type: number;
  name: string | null;
  /** A further reward can be claimed */
  continue: boolean | null;
  /** Count rewards claimed */
  accpeted: number | null;
}

export interface S2C_PromoteBuy {
  /** Id of the promotion that the product belonged to */
  id: number;
  /** Index of the product within that promotion */
  goodid: number;
  privatetime: number | null;
  autosorttime: number | null;
}

export interface S2C_Add_Diamonds {
  addDiamonds: number;
  /** Diamonds after the addition */
  diamonds: number;
  /** Diamonds that may still be bought */
  buy: number;
}

export interface S2C_PromoteList {
  promotes: KeyedList<S2C_PromoteInfo>;
}

export interface S2C_PromoteInfo {
  id: number | null;
  name: string | null;
  time: number | null;
  /** The promotion's display settings as text */
  uiConfig: string | null;
  /** The promotion's client rules as text */
  ruleConfig: string | null;
  /** The promotion opens as a popup */
  isWindow: boolean | null;
  icon: string | null;
  /** How likely it is picked among others */
  weight: number | null;
  goods: KeyedList<S2C_PromoteGoods>;
}

export interface S2C_PromoteGoods {
  /** Index of the product within the promotion */
  id: number | null;
  product_id: string | null;
  /** How many times it can be bought */
  totalCount: number | null;
  /** How many times this player bought it */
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
    /** Seconds until renewal */
    renewTime: number;
  }
}

export interface S2C_Subs_Profile {
  /** 0 none, 1 basic, 2 premium */
  type: number;
  /** True a reward can be claimed, false it was claimed */
  isAccept: boolean | null;
  chips: number | null;
  /** Time of the next reward */
  nextTime: number | null;
  renewTime: number | null;
  /** Coins claimed in the current period */
  allAccept: number | null;
  orderId: string | null;
  /** Level of the next period's subscription */
  nextType: number | null;
  /** Start time of the next period */
  nextStart: number | null;
  isAuto: boolean | null;
}

export interface Chips_Change {
  userId: number;
  chips: number;
  finalChips: number;
  /** 1 freeze, 2 clear, 3 release */
  type: number;
}

export interface S2C_Zone_Message {
  /** Settings of the computer opponent */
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
  /** Videos that may still be watched for a reward */
  advnum: number | null;
  /** The bankrupt bonus (coins), as in "broken" */
  broken: number | null;
  /** The Halloween event state, as in "halloween" */
  halloween: Common_IS | null;
  /** The tournament state, as in "gintour" */
  gintour: S2C_Gin_Tour | null;
  vipconfig: S2C_VIPS | null;
  /** The Thanksgiving event state, as in "thankgiving" */
  thankgiving: Common_IS | null;
  collectionsrate: S2C_CollectionRates | null;
  limitTimeScene: S2C_Limit_Time_Scne | null;
  /** Seconds until the collection book opens (-1: it is open), then until it closes (-1: it is closed) */
  halloweenCard: Common_IS | null;
  /** As halloweenCard */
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
    /** Price in diamonds */
    amount: number;
    /** Days of use bought */
    time: number;
    /** 1 private tables, 2 auto sort, 5 discard reader */
    type: number;
  }
}

export interface S2C_Collection_Groups {
  groups: KeyedList<S2C_Collection_Groups.S2C_Collection_Group>;
  /** Not used */
  unlockrate: number;
}
export namespace S2C_Collection_Groups {
  export interface S2C_Collection_Group {
    id: number;
    name: string;
    /** Cards needed to complete it */
    needs: number;
    rewardchip: number;
    rewarddiamand: number;
    rewardscenes: number;
    rewardcard: number;
    /** The player has completed it */
    collected: boolean;
    /** The book is still locked */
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
    /** Of the room */
    level: number;
    /** How likely a card of each star is, in percent */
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
    /** Diamonds to buy it */
    price: number | null;
    /** How the card is obtained; 3: also bought with diamonds */
    channel: number;
    star: number | null;
  }
}

export interface S2C_CollALL {
  /** The book after completion */
  colls: S2C_Collections;
  autosorttime: number | null;
  privatetime: number | null;
  /** Card back given */
  cardback: number | null;
  /** Table scene given */
  scene: number | null;
}

export interface S2C_Levelups {
  levels: KeyedList<S2C_Levelups.S2C_Levelup>;
  final: number;
}
export namespace S2C_Levelups {
  export interface S2C_Levelup {
    /** Coins of this level */
    amount: number;
    /** First the kind: 1 table scene, 2 card back, 3 gin effect, 4 private tables, 5 auto sort, 6 collection book; then which one, or so many days; of days also when they end */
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
    /** A further unlock condition as text */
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
    /** A further unlock condition as text */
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
    /** A further unlock condition as text */
    other2: string | null;
  }
}

export interface S2C_OnlineBonus {
  /** Each step: the minutes online that it needs in all, then its coins */
  bonus: KeyedList<Common_IS>;
  /** Seconds until the steps start again */
  cleartime: number;
}

export interface S2C_VIPS {
  levels: KeyedList<S2C_VIP>;
}

export interface S2C_VIP {
  level: number;
  /** Payment that reaches it */
  paid: number;
  /** The daily bonus of the level */
  dailybonus: number | null;
  /** Most letters with coins of friends that can be opened in a day */
  giftcount: number | null;
  scene: number | null;
  cardback: number | null;
  gineffct: number | null;
  gift1: number | null;
  gift2: number | null;
  point: number;
  /** Percentage added to the online bonus */
  onlinebonus: number | null;
  /** Highest wheel multiplier */
  wheels: number | null;
  /** Percentage added to coins bought */
  buying: number | null;
}

export interface S2C_Passport {
  opentime: number | null;
  endtime: number | null;
  point: number | null;
  /** The paid track was bought */
  isbuy: boolean | null;
  /** The rewards of every level */
  bonus: KeyedList<S2C_Passport.S2C_Passport_Bonus>;
  /** Only levels with something claimed */
  bonusclaimed: KeyedList<S2C_Passport_Bonusclaimed>;
  /** Every reward was claimed */
  claimedall: boolean | null;
}
export namespace S2C_Passport {
  export interface S2C_Passport_Bonus {
    level: number;
    chips: number | null;
    extrachips: number | null;
    /** Other reward of the free track (as the type of S2C_Reward) */
    type: number | null;
    amount: number | null;
    /** Other reward of the paid track (as the type of S2C_Reward) */
    extratype: number | null;
    extraamount: number | null;
  }
}

export interface S2C_Passport_Bonusclaimed {
  level: number;
  /** The free reward was claimed */
  freecliam: boolean | null;
  /** The paid reward was claimed */
  extrabool: boolean | null;
}

export interface S2C_Pool_RummyList {
  leves: KeyedList<S2C_Pool_RummyList.S2C_Gin_Rummy>;
}
export namespace S2C_Pool_RummyList {
  export interface S2C_Gin_Rummy {
    /** As in C2S_Gin_Match */
    gtype: number;
    /** As in C2S_Gin_Match */
    rtype: number;
    betmin: number;
    betmax: number;
    maxplayers: number;
    roomlv: number;
    /** Fewest coins allowed to enter */
    minchips: number;
    /** Most coins allowed to enter */
    maxchips: number;
    /** The prize is twice the stake times this, rounded down */
    rtp: number;
    /** Bonus points for gin */
    ginbonus: number;
    /** Bonus points for an undercut */
    undercutbonus: number;
  }
}

export interface C2S_Gin_Match {
  /** 1 Knock & Gin, 2 Straight Gin, 3 Oklahoma Gin, 4 Hollywood, 5 three players, 6 Rummy 500 */
  gtype: number;
  /** Room mode: 1 classic, 2 quick straight, 3 private, 4 tournament */
  rtype: number;
  /** The player chose the target and the stake himself */
  manual: boolean;
  /** The target; the server picks it unless manual */
  score: number;
  /** The stake; the server picks it unless manual */
  bet: number;
  roomLv: number;
}

export interface S2C_Friends {
  /** Online friends whose coins cover the stake */
  onlinefabovebet: KeyedList<S2C_Friends.S2C_Friend>;
  /** Online friends whose coins do not cover it */
  onlinefunderbet: KeyedList<S2C_Friends.S2C_Friend>;
  offlinefriend: KeyedList<S2C_Friends.S2C_Friend>;
}
export namespace S2C_Friends {
  export interface S2C_Friend {
    userinfo: S2C_Fri_UserInfo;
    /** With "#fri", "#pri" or "#tou" at its end for a friend's, private or tournament room */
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
  /** Coins in the jackpot */
  pool: number;
  /** Coins to be deducted as it accumulates */
  minus: number;
  name: string | null;
  /** The rooms that feed it */
  mode: string;
}

export interface S2C_ALL_Jackpot {
  jackpot: KeyedList<JackpotMessage>;
}

export interface S2C_Gin_Tour {
  /** Seconds to the end, or to the start of the next tournament */
  remiantime: number;
  fee: number;
  /** A tournament is running */
  ingame: boolean;
  /** The player has paid the entry fee */
  joingame: boolean;
  wins: number | null;
  score: number | null;
  heart: number | null;
  tourid: number;
  /** Id of the last tournament the player took part in */
  mylasttourid: number | null;
  lasttourid: number | null;
  /** Seconds until the previous tournament is settled */
  lastremiantime: number | null;
  /** Seconds of free entry */
  free: number | null;
}

export interface S2C_Gin_TourList {
  pool: number;
  /** Total points of all players */
  scores: number;
  users: KeyedList<S2C_Gin_Tour_UserInfo>;
  tourid: number;
}

export interface S2C_Gin_TourGameResult {
  tourid: number;
  pool: number;
  /** Total points of all players */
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
  /** Newer head-icon value; when absent, icon applies */
  newicon: string | null;
  facebookID: string;
  vip: number | null;
  score: number | null;
  online: boolean | null;
}

export interface S2C_Gin_TourConfig {
  /** Percentage of the prize pool that is paid out to the leaders */
  pools: number;
  /** Percentage of the pool for the first place */
  first: number;
  /** Percentage for the second place */
  second: number;
  /** Percentage for the third place */
  third: number;
  /** Start time of free entry */
  freestart: number | null;
  /** End time of free entry */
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
  /** 1 not started, 2 in progress, 3 completed and not claimed, 4 claimed */
  status: number;
  /** Price of buying the group */
  price: number;
  product: string;
  tasks: KeyedList<S2C_Task>;
  reward: KeyedList<S2C_Reward>;
}

export interface S2C_Reward {
  /** 1 coins, 2 diamonds, 3 days of auto sort, 4 days of private tables, 5 table scene, 6 card back, 7 gin effect, 8 days of the discard reader, 9 suit, 10 head icon, 11 and 12 cards, from 21 on items of an event */
  type: number;
  count: number;
}

export interface S2C_Task {
  id: number;
  name: string;
  /** The value to reach */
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
  /** Twice the number of baskets that are done; 7 once the big win is paid, too */
  level: number;
  /** The fourth is the big win: "1@15000&2@50" are coins and diamonds */
  upto: KeyedList<string>;
}

export interface S2C_ClaimMotherday {
  reward: KeyedList<S2C_Reward>;
  /** Number of the gift won */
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
  /** 0 closed, 1 opened */
  status: number;
  /** Candies that opening it costs */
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
  /** 0 closed, 1 opened */
  status: number;
  /** Tokens that opening it costs */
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
  /** 0 closed, 1 opened */
  status: number;
  /** Eggs that opening it costs */
  consume: number;
  reward: KeyedList<S2C_Reward>;
  /** Coins that it can give: type holds the least, count the most */
  goldList: KeyedList<S2C_Reward>;
}

export interface S2C_ClaimEasterActivity {
  giftId: number;
  candies: number;
  /** The coin amounts won, in the order in which they are shown */
  goldList: KeyedList<number>;
}

export interface S2C_GetNewYearAct {
  endTime: number;
  curScore: number | null;
  /** Games won in the event */
  curWinNum: number | null;
  /** The chest for the first three wins was claimed */
  claimBoxGift: boolean | null;
  curRankGroupId: number | null;
  /** Table skin, from 1 */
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
  /** Last place of the band */
  maxRank: number;
  rewardNum: number;
  diamondNum: number;
  /** First place of the band */
  minRank: number;
}

export interface S2C_OpenNewYearRank {
  curRank: number;
  rankInfo: KeyedList<RealEstateRankInfo>;
  /** The rewards by band */
  rankReward: KeyedList<RealEstateRankReward>;
}

export interface S2C_NewYearRewardPop {
  rankInfo: KeyedList<RealEstateRankInfo>;
  /** The rewards by band */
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
  /** The cells of the stage's map */
  diggingInfo: KeyedList<DiggingInfoMessage>;
  claimInitReward: boolean | null;
}

export interface S2C_ClaimInitDiggingReward {
  diggingCount: number;
}

export interface DiggingInfoMessage {
  pos: number | null;
  /** What the cell shows: 1 chest, 2 treasure map, 3 compass, 4 money bag */
  showId: number | null;
  /** The cell was dug */
  claim: boolean | null;
}

export interface S2C_ClaimDiggingActBoxGift {
  claimBoxGift: boolean;
}

export interface S2C_UnlockDiggingPos {
  pos: number | null;
  claim: boolean | null;
  /** The key was found: there is no other reward, and the next stage has to be asked for */
  getPassKey: boolean | null;
  /** Shovels won */
  addSpadeCount: number | null;
  /** 21 to 23: one to three shovels, 0: the key */
  rewardId: number | null;
  rewardNum: number | null;
}

export interface S2C_GetAllAct {
  actInfo: KeyedList<S2C_GetAllAct.ActInfo>;
}
export namespace S2C_GetAllAct {
  export interface ActInfo {
    /** 1 New Year, 2 digging, 3 Valentine, 4 joy park, 5 hot-air balloon, 6 pet, 7 snake board, 8 gold promotion, 9 treasure promotion, 10 Zadu promotion */
    actId: number | null;
    startTime: number | null;
    endTime: number | null;
  }
}

export interface KeyMapMessage {
  /** In a list of rewards: as the type of S2C_Reward, with the amount as value */
  key: number | null;
  value: number | null;
}

export interface S2C_GetValentineAct {
  endTime: number | null;
  curFlowers: number | null;
  /** 1 to 3: bouquets, 4: the daily stage */
  curSceneId: number | null;
  claimBoxGift: boolean | null;
  /** Letters collected, by their place in the word, from 1 */
  passKeyList: KeyedList<number>;
  /** Flowers needed to exchange each stage's bouquet */
  flowersConsumeList: KeyedList<number>;
}

export interface S2C_ClaimValentineReward {
  claimValentineFlower: boolean;
  /** Letters won, by their place in the word, from 1 */
  passKeyList: KeyedList<number>;
  /** Flowers held afterwards */
  curFlowers: number | null;
  /** 21: a letter */
  rewardId: number | null;
  rewardNum: number | null;
  /** The stage is done: the event has to be asked for again */
  passFlag: boolean | null;
  /** The rewards of this exchange, for display */
  tempRewardMessageList: KeyedList<S2C_ClaimValentineReward.TempRewardMessage>;
}
export namespace S2C_ClaimValentineReward {
  export interface TempRewardMessage {
    /** 21: a letter */
    rewardId: number | null;
    rewardNum: number | null;
  }
}

export interface S2C_ClaimValentineBoxGift {
  claimBoxGift: boolean;
}

export interface S2C_GetJoyParkAct {
  endTime: number | null;
  /** Park coins held */
  joyCoinCount: number | null;
  curSceneId: number | null;
  claimBoxGift: boolean | null;
  /** The positions already opened */
  claimPosList: KeyedList<number>;
  claimInitReward: boolean | null;
  /** Chests in this stage */
  boxCount: number | null;
}

export interface S2C_ClaimJoyParkActActBoxGift {
  claimBoxGift: boolean;
}

export interface S2C_UnlockJoyParkActPos {
  pos: number | null;
  claim: boolean | null;
  /** 21: coins of the park, also the key */
  rewardId: number | null;
  rewardNum: number | null;
  /** Every chest is open */
  isPass: boolean | null;
  /** Coins for passing the stage */
  passReward: number | null;
}

export interface S2C_ClaimInitJoyParkActReward {
  /** Park coins received */
  joyCoinCount: number;
}

export interface S2C_GetHotAirBallAct {
  endTime: number | null;
  mileageCount: number | null;
  /** The balloon's position on the route */
  step: number | null;
  /** The first route; the following ones start at its last point */
  firstScenePosMsg: KeyedList<HotAirBallPosMsg>;
  /** A chest at the current position is waiting to be claimed */
  hasStepBox: boolean | null;
  /** Mileage and steps are shown multiplied by this */
  mileageMul: number | null;
  /** All later routes */
  commonScenePosMsg: KeyedList<HotAirBallPosMsg>;
  claimInitReward: boolean | null;
  /** Coins won in the event so far */
  actTotalGold: number | null;
  /** How full the drop meter is, in percent */
  dropRate: number | null;
}

export interface HotAirBallPosMsg {
  pos: number | null;
  /** What the point shows */
  showId: number | null;
  /** The balloon stops here */
  stopFlag: boolean | null;
}

export interface S2C_HotAirBallActFly {
  mileageCount: number | null;
  flyStep: number | null;
  finalStep: number | null;
  /** The rewards met on the way */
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
  /** Elements held: 1 earth, 2 wind, 3 water, 4 fire */
  elementMap: KeyedList<KeyMapMessage>;
  /** The highest pet level that can be hatched now */
  curUnlockPetLevel: number | null;
  /** Pets hatched, by level */
  petFeedNumMap: KeyedList<KeyMapMessage>;
  /** The most pets of one level that can be hatched */
  maxKindPet: number | null;
  feedPetDetailMsg: KeyedList<FeedPetDetailMsg>;
  /** Seconds between two refreshes */
  refreshTime: number | null;
  /** Key: the kinds of pets needed; value: 0 closed, 1 opened */
  boxStatusMap: KeyedList<KeyMapMessage>;
  feedPetLevelInfoMsg: KeyedList<FeedPetLevelInfoMsg>;
  /** Coins won from pets in the event so far */
  actTotalGold: number | null;
  claimInitReward: boolean | null;
}

export interface S2C_RefreshFeedPetInfo {
  feedPetDetailMsg: KeyedList<FeedPetDetailMsg>;
}

export interface FeedPetLevelInfoMsg {
  /** The level (the kind of pet) */
  level: number | null;
  /** Elements that hatching costs */
  elementMap: KeyedList<KeyMapMessage>;
  /** The most coins it can store */
  goldLimit: number | null;
  /** Diamonds needed to hatch it with diamonds */
  needDiamond: number | null;
  /** Length of one production period, in seconds */
  singleTime: number | null;
  /** Coins produced per period */
  singleGold: number | null;
}

export interface FeedPetDetailMsg {
  /** The level, then a running digit: 11 to 15, 21 to 25 and so on */
  id: number | null;
  level: number | null;
  /** Coins waiting above the pet */
  gold: number | null;
  /** Last time its coins were collected */
  updateTime: number | null;
}

export interface S2C_BornFeedPet {
  /** Id of the new pet */
  id: number | null;
  level: number | null;
  newFeedMsg: FeedPetDetailMsg | null;
  /** Diamonds spent (0 when hatched with elements) */
  consumeDiamond: number | null;
}

export interface S2C_ClaimInitFeedPetAct {
  /** Earth, wind, water, fire */
  feedPetElementMap: KeyedList<number>;
}

export interface S2C_ClaimFeedPetActBox {
  claimBoxGift: boolean;
  reward: KeyedList<KeyMapMessage>;
  /** As in the request: the chest's key in boxStatusMap */
  posId: number | null;
}

export interface S2C_ClaimFeedPetActGold {
  claimGoldGift: boolean;
  reward: KeyedList<KeyMapMessage>;
  feedPetDetailMsg: KeyedList<FeedPetDetailMsg>;
  feedPetLevel: number | null;
  /** Coins won from pets in the event so far */
  actTotalGold: number | null;
}

export interface S2C_GetSnakeChessAct {
  endTime: number | null;
  curStarCount: number | null;
  curDiggingCount: number | null;
  /** Key: the stars needed; value: 0 closed, 1 opened */
  boxStatusMap: KeyedList<KeyMapMessage>;
  /** The big reward for passing the current board */
  passReward: KeyedList<KeyMapMessage>;
  curScene: number | null;
  snakeChessInfoMsg: KeyedList<SnakeChessInfoMsg>;
  /** The player's square, counted from 0 */
  curPos: number | null;
  claimInitReward: boolean | null;
  /** The reward of the previous board has to be claimed first */
  hasPassSceneReward: boolean | null;
  /** The big reward of the previous board */
  lastPassReward: KeyedList<KeyMapMessage>;
}

export interface SnakeChessInfoMsg {
  posId: number | null;
  /** 101 star, 201 head and 301 tail of snake a, 202 and 302 of snake b, 401 foot and 501 top of a ladder */
  showId: number | null;
}

export interface S2C_SnakeChessActDigging {
  /** The square after the move */
  curPos: number | null;
  diggingNumber: number | null;
  curStarCount: number | null;
  curDiggingCount: number | null;
  /** The board is done: its reward is claimed before the next one is asked for */
  passScene: boolean | null;
}

export interface S2C_ClaimSnakeChessActBox {
  claimBoxGift: boolean;
  reward: KeyedList<KeyMapMessage>;
  /** As in the request: the place of the chest, from 1 */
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
  /** From 1 */
  curUnlockPos: number | null;
  goldPromotionBoxInfoMsgList: KeyedList<GoldPromotionBoxInfoMsg>;
}

export interface GoldPromotionBoxInfoMsg {
  id: number | null;
  /** 0 free, 1 sold */
  type: number | null;
  iapId: string | null;
  passReward: KeyedList<KeyMapMessage>;
  /** Price in hundredths of the currency unit */
  price: number | null;
  vipPoint: number | null;
}

export interface S2C_ClaimGoldPromotion {
  goldPromotionBoxInfoMsg: GoldPromotionBoxInfoMsg | null;
  /** The position reached afterwards */
  curUnlockPos: number | null;
}

export interface S2C_GetLevelPromotionInfo {
  /** By level: what is on offer from the level on that is the key */
  levelGoodList: KeyedList<S2C_GetLevelPromotionInfo.LevelPromotionMsg>;
  /** By VIP points: what is on offer below the key */
  vPointGoodList: KeyedList<S2C_GetLevelPromotionInfo.LevelPromotionMsg>;
  /** By coins: what is on offer from the key on */
  chipsGoodList: KeyedList<S2C_GetLevelPromotionInfo.LevelPromotionMsg>;
  goldPromotionBoxInfoMsg: KeyedList<GoldPromotionBoxInfoMsg>;
}
export namespace S2C_GetLevelPromotionInfo {
  export interface LevelPromotionMsg {
    key: number | null;
    /** Ids of the products */
    valueList: KeyedList<number>;
  }
}

export interface S2C_GetTreasurePromotionAct {
  endTime: number | null;
  /** From 1; at 4 all is sold */
  curUnlockPos: number | null;
  promotionBoxInfoMsgList: KeyedList<TreasurePromotionBoxInfoMsg>;
}

export interface TreasurePromotionBoxInfoMsg {
  id: number | null;
  iapId: string | null;
  passReward: KeyedList<KeyMapMessage>;
  /** Price in hundredths of the currency unit */
  price: number | null;
  vipPoint: number | null;
  /** The discount, in percent */
  rebateRate: number | null;
}

export interface S2C_GetZaduPromotionAct {
  endTime: number | null;
  /** 1 to 5; 0 when it is over for the player */
  curRebatePos: number | null;
  promotionBoxInfoMsgList: KeyedList<ZaduPromotionBoxInfoMsg>;
  /** By step: the percentage of coins on top */
  rebateRateList: KeyedList<number>;
  /** At step 5: what was bought and cannot be bought again */
  buyGoodIdList: KeyedList<number>;
}

export interface ZaduPromotionBoxInfoMsg {
  id: number | null;
  iapId: string | null;
  passReward: KeyedList<KeyMapMessage>;
  /** Price in hundredths of the currency unit */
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
