import { runtime } from '#data/Config';
import { settings } from '#data/settings';
import { fetchJson } from '#engine/files';
import { loop } from '#engine/loop';
import type { SocialProfile } from '#framework/upperLayers';
import { LocalStorage } from '#framework/util/LocalStorage';
import { LogUtil } from '#framework/util/LogUtil';
import { native } from '#framework/native/native';
import { loadSdk } from './FBAppConfig';
import { appLogin, webLogin, type Login } from './logins';

interface Picture {
  readonly data?: { readonly url?: string };
}

interface Person {
  readonly id: string;
  readonly name: string;
  readonly picture?: Picture;
}

interface ProfileAnswer extends Person {
  readonly first_name?: string;
  readonly gender?: string;
  readonly email?: string;
  readonly user_currency?: string;
}

/** One page of friends; `next` is the address of the one after it. */
export interface FriendList {
  readonly data: readonly Person[];
  readonly paging?: { readonly next?: string };
}

/** Both are null when nobody is logged in. */
type OnLogin = (socialId: string | null, token: string | null) => void;
type OnIcon = (socialId: string, place: string) => void;

const TIMEOUT = 5000;

/** Empty when the deployment has no social network. */
function address(socialId: string, path: string, query: string) {
  const { graph } = settings.socialNetwork;
  return graph && `${graph}${encodeURIComponent(socialId)}${path}?${query}`;
}

/** Calls that wait for the same answer, by whom it is about. */
class Waiting {
  readonly #lists = new Map<string, OnIcon[]>();

  /** True for the first one, who has to ask. */
  add(id: string, done: OnIcon | null | undefined) {
    const list = this.#lists.get(id);
    const added = done ? [done] : [];
    if (list) list.push(...added);
    else this.#lists.set(id, added);
    return !list;
  }

  take(id: string) {
    const list = this.#lists.get(id) ?? [];
    this.#lists.delete(id);
    return list;
  }
}

/** The player's account at the social network: who he is, his friends and their pictures. */
class Facebook {
  fbid: string | null = null;
  token: string | null = null;
  /** Set once the player has logged out on a page: he has to say how he goes on. */
  showLoginBtn = false;
  /** What a page's player has allowed, by the network's names. */
  readonly scopes: Record<string, true> = {};
  #isInited = false;
  readonly #icons = new Waiting();
  readonly #downloads = new Waiting();

  get #service() {
    return runtime.isBrowser ? webLogin : appLogin;
  }

  /** Every hub calls it; the first call counts. */
  init(done: () => void = () => {}) {
    if (this.#isInited) return;
    this.#isInited = true;
    if (runtime.isBrowser) loadSdk(done);
    else done();
  }

  /** Whether there is a way to log in: a page needs the network's script, an app its own code. */
  get isAvailable() {
    return runtime.isBrowser ? globalThis.FB !== undefined : native.FacebookHelper !== undefined;
  }

  /** Unused today. */
  getCurFBID = () => this.fbid;

  #keep({ id, token }: Login) {
    this.fbid = id;
    this.token = token;
  }

  getLoginStatus(done: OnLogin) {
    this.#service.getLoginStatus((login) => {
      if (login) this.#keep(login);
      done(this.fbid, this.token);
    });
  }

  login(done: OnLogin) {
    this.#service.login((login) => {
      if (login) {
        this.showLoginBtn = false;
        this.#keep(login);
        for (const scope of login.scopes ?? []) this.scopes[scope] = true;
      }
      done(login?.id ?? null, login?.token ?? null);
    });
  }

  logout(done: () => void) {
    if (runtime.isBrowser) this.showLoginBtn = true;
    else this.token = null;
    this.#service.logout(done);
  }

  /** Answers whom the player has invited: a list, or in the apps also the JSON text of a record with `to`. */
  invite(recipients = '', message = 'Welcome to Rummy', done: (recipients: unknown) => void = () => {}) {
    this.#service.invite(recipients, message, done);
  }

  share(link: string) {
    this.#service.share(link);
  }

  // What the network knows of its people

  getProfile(socialId: string, done: (isGood: boolean, profile?: SocialProfile) => void) {
    const query = `fields=name,first_name,picture,gender,email,currency&${this.#access}`;
    void this.#ask<ProfileAnswer>(address(socialId, '', query)).then((answer) => {
      if (!answer) return done(false);
      const { id, name, first_name, email, gender: sex, picture, user_currency: currency } = answer;
      const token = this.token ?? '';
      done(true, { id, name, token, first_name, email, sex, faceUrl: picture?.data?.url, currency });
    });
  }

  /** `next` asks for a later page. */
  getFriendList(socialId: string, done: (friends: FriendList | null) => void, next?: string) {
    const first = address(socialId, '/friends', `fields=name,picture&${this.#access}`);
    void this.#ask<FriendList>(next || first).then(done);
  }

  /** Who does not play yet. Nobody is called when the network does not answer. */
  getInviteFriendList(socialId: string, done: (friends: FriendList) => void, next?: string) {
    const first = address(socialId, '/invitable_friends', `fields=name,picture&${this.#access}`);
    void this.#ask<FriendList>(next || first).then((page) => page && done(page));
  }

  /** Without a picture nobody is called. */
  getIconUrl(socialId: string, done: OnIcon) {
    if (!this.#icons.add(socialId, done)) return;
    const query = 'redirect=false&type=large&width=100&height=100';
    void this.#ask<Picture>(address(socialId, '/picture', query)).then((answer) => {
      const waiting = this.#icons.take(socialId);
      const url = answer?.data?.url;
      if (url) for (const call of waiting) call(socialId, url);
    });
  }

  /** Brings a picture into the app's own files. It calls back in any case: a file that is not there shows. */
  downIcon(socialId: string, url: string, path: string, done?: OnIcon) {
    if (!native.downloadPicture || !this.#downloads.add(socialId, done)) return;
    native.downloadPicture(url, path, (isGood) => {
      LogUtil.debug('IFacebook', `Download Facebook Icon ${isGood ? 'Succ' : 'Fail'} ${url}`);
      if (isGood)
        LocalStorage.saveLocalData(LocalStorage.keys.HEAD_ICON_EXPIRE_DATA + socialId, loop.now() / 1000);
      for (const call of this.#downloads.take(socialId)) call(socialId, path);
      // Whose it is stays out of the log: a login asks for no more than that.
      LogUtil.debug('IFacebook', 'onIconDownFinish fbId:***');
    });
  }

  get #access() {
    return `access_token=${encodeURIComponent(this.token ?? '')}`;
  }

  /** Whatever goes wrong, the answer is null. The log shows no query: it holds the player's token. */
  async #ask<Answer>(url: string): Promise<Answer | null> {
    if (!url) return null;
    const [path] = url.split('?');
    LogUtil.printFBRequest('IFacebook', path);
    try {
      const answer = await fetchJson<Answer>(url, AbortSignal.timeout(TIMEOUT));
      LogUtil.printFBResponse('IFacebook', { path, ...answer, paging: undefined });
      return answer;
    } catch {
      LogUtil.printFBResponse('IFacebook', { path, isGood: false });
      return null;
    }
  }
}

export const IFacebook = new Facebook();
