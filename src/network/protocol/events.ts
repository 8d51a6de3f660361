/** What the server keeps about a user and everybody at the table may see. Texts are URI-encoded: see `decodeText`. */
export interface UserVariables {
  /** Display name. */
  n: string;
  /** Country. */
  c: string;
  /** Head icon. */
  i: string;
  /** Address of an own picture. */
  ni: string;
  frame: number;
  /** Id at the social network. */
  fb: string;
  /** Coins. */
  cp: number;
  /** Diamonds. */
  dia: number;
  vip: number;
  /** State at the table. */
  st: number;
  /** Coins and hands won in this room. */
  wc: number;
  wh: number;
  /** Points in the current game. */
  gp: number;
  /** Gin effect. */
  eff: number;
  /** The user allows notices. */
  ino: boolean;
  /** The strength of his hand is shown, in other card games. */
  idg: boolean;

  // Of the deal, pool and point games
  brp: number;
  dwc: number;
  drc: number;
  pwc: number;
  prs: number;
}

export interface RoomVariables {
  /** Entry fee. */
  ba: number;
  /** Coins of a tip. */
  tip: number;
  /** Base price of gifts. */
  gift: number;
  /** The score that wins. */
  sc: number;
  /** Prize. */
  pl: number;
  /** 0 while the first turn may be passed, 1 when that has just ended, 2 without passing. */
  ps: number;
  tg: number;
  /** Cards that are left in the stock. */
  lc: number;
  /** The tournament that the game counts for. */
  tourid: number;
}

type Variables<T> = { readonly [Name in keyof T]?: { readonly value: T[Name] } };

/** What an event tells of a user. */
export interface ServerUser {
  /** The game's user id. */
  readonly name: string;
  /** His seat in the joined room: 0 or less for one who watches, null without a room. */
  readonly playerId: number | null;
  readonly isItMe: boolean;
  readonly variables: Variables<UserVariables>;
}

export interface ServerRoom {
  readonly id: number;
  readonly name: string;
  /** What stands before the first "@" names the kind of game. */
  readonly groupId: string;
  readonly isPasswordProtected: boolean;
  readonly variables: Variables<RoomVariables>;
}

interface UserInRoom {
  readonly user: ServerUser;
  readonly room: ServerRoom;
}

/** What the connection itself reports. */
export interface ConnectionEvents {
  /** The apps' own client says 1 and 0. */
  Connect: { readonly success: boolean | number };
  ConnectionRetry: object;
  ConnectionResume: object;
  ConnectionLost: { readonly reason: 'idle' | 'kick' | 'ban' | 'manual' | 'unknown' };
  SocketError: object;
  LoginError: { readonly errorCode: number; readonly errorMessage: string };
  Logout: object;
  UserUpdate: { readonly user: ServerUser; readonly changedVars: readonly (keyof UserVariables)[] };
  UserEnterRoom: UserInRoom;
  UserExitRoom: UserInRoom;
  UserStandUp: UserInRoom;
  UserSitDown: UserInRoom;
  /** With everybody in the room, in the order in which they came. */
  RoomJoin: UserInRoom & { readonly users: readonly ServerUser[] };
  RoomUpdate: { readonly room: ServerRoom; readonly changedVars: readonly (keyof RoomVariables)[] };
  /** `id` is the user id of the one who wrote, `name` what he is called. */
  PublicMessage: { readonly id: string; readonly name: string; readonly msg: string };
  AdminMessage: object;
  ModeratorMessage: object;
  Invitation: object;
  InvitationReply: object;
  InvitationReplyError: object;
}

/** Answers of the other card games, of their bank and of who somebody is. This game never asks for them. */
export interface OtherAnswers {
  banktochips: { readonly bankChips: number };
  banktobank: { readonly bankChips: number };
  chipstobank: Record<'bankchips' | 'chipamount' | 'bankamount' | 'consume', number>;
  diamondaccount: { readonly diamond: number };
  diamondtobank: { readonly success: boolean; readonly bank: number; readonly diamond: number };
  adddiamonds: { readonly diamonds: number };
  profile: {
    readonly user_id: string | number;
    readonly name: string;
    readonly icon: string;
    readonly newicon?: string;
    readonly chips: number;
    readonly level: number;
    readonly friends: number;
    readonly chips_win: number;
    readonly new_chips_win: number;
    readonly hands_num: number;
    readonly hands_win: number;
  };
}

/** What the client tells itself through the queue of the server's messages. */
export interface LocalEvents {
  PopUpClose: unknown;
  VX_Ads_Open: unknown;
  VX_Ads_Close: { readonly id: string; readonly provider: unknown };
  VX_Ads_Load_Succ: unknown;
  VX_Ads_Load_Fail: unknown;
  purchase_fail: unknown;
  onGetSkuDetailsFromNative: { readonly i: string };
  refreshNewYearScore: object;
  refreshDiggingScore: object;
  refreshValentineScore: object;
  refreshBalloonScore: object;
  refreshSnakeScore: object;
  setChatVisible: { readonly i: boolean | number };
  xmas_task_start: { task: string };
  xmas_task_end: object;
  xmas_reward_closed: object;
  EmojiLoad: unknown;
  // A video that pays begins, and ends
  adshow: unknown;
  adclose: unknown;
}
