import { runtime } from '#data/Config';
import { settings } from '#data/settings';
import { LogUtil } from '#framework/util/LogUtil';
import { native } from '#framework/native/native';
import type { LoginStatus } from './sdk';

export interface Login {
  readonly id: string;
  readonly token: string;
  readonly scopes?: readonly string[];
}

/** Access to the social network. Each request gets its own answer, even if several are pending. */
interface LoginService {
  getLoginStatus(done: (login: Login | null) => void): void;
  login(done: (login: Login | null) => void): void;
  logout(done: () => void): void;
  /** `done` receives the invited friends. On web pages, it is not called if the player invites nobody. */
  invite(recipients: string, message: string, done: (recipients: unknown) => void): void;
  share(link: string): void;
}

function readLogin({ status, authResponse }: LoginStatus): Login | null {
  return status === 'connected' && authResponse
    ? { id: authResponse.userID, token: authResponse.accessToken }
    : null;
}

/** Access to the social network on web pages, through the network's own script. */
export const webLogin: LoginService = {
  getLoginStatus(done) {
    if (globalThis.FB) globalThis.FB.getLoginStatus((answer) => done(readLogin(answer)));
    else done(null);
  },

  login(done) {
    const options = { scope: 'email', return_scopes: true };
    const onAnswer = (answer: LoginStatus) => {
      const login = readLogin(answer);
      const scopes = answer.authResponse?.grantedScopes;
      done(login && scopes ? { ...login, scopes: scopes.split(',') } : null);
    };
    if (globalThis.FB) globalThis.FB.login(onAnswer, options);
    else done(null);
  },

  /** The player stays logged in to the social network because its other pages may be open. */
  logout: (done) => done(),

  /** Offers only friends who do not play this game yet, unless `recipients` is "nofilter". */
  invite(recipients, message, done) {
    const filters = recipients === 'nofilter' ? {} : { filters: ['app_non_users'] };
    globalThis.FB?.ui({ method: 'apprequests', message, ...filters }, (answer) => {
      if (answer?.request && answer.to) done(answer.to);
    });
  },

  share() {},
};

/** Access to the social network in the apps, through their native code. */
export const appLogin: LoginService = {
  getLoginStatus(done) {
    if (!native.FacebookHelper) return done(null);
    native.FacebookHelper.getLoginStatus({
      onGetLoginStatus(status) {
        let login: Login | null = null;
        try {
          login = readLogin(JSON.parse(status) as LoginStatus);
        } catch {
          // Do not log the error: its text would contain the status with the access token.
          LogUtil.err('IFacebook', 'The login status cannot be read');
        }
        done(login);
      },
    });
  },

  login(done) {
    if (!native.FacebookHelper) return done(null);
    native.FacebookHelper.login({
      onLogin(id, token) {
        if (runtime.os === 'Native') done(settings.socialNetwork.testUser);
        else done(id && token ? { id, token } : null);
      },
    });
  },

  logout(done) {
    if (!native.FacebookHelper) return done();
    native.FacebookHelper.logout({ onLogout: done });
  },

  invite(recipients, message, done) {
    native.FacebookHelper?.invite({ onInvite: done }, recipients, message);
  },

  share(link) {
    native.FacebookHelper?.share({}, link);
  },
};
