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

/** A way to the social network. Each request has its own answer, also when several are under way. */
interface LoginService {
  getLoginStatus(done: (login: Login | null) => void): void;
  login(done: (login: Login | null) => void): void;
  logout(done: () => void): void;
  /** Nobody is told when the player invites nobody. */
  invite(recipients: string, message: string, done: (recipients: unknown) => void): void;
  share(link: string): void;
}

function loginOf({ status, authResponse }: LoginStatus): Login | null {
  return status === 'connected' && authResponse
    ? { id: authResponse.userID, token: authResponse.accessToken }
    : null;
}

/** Over the script that the network provides for pages. */
export const webLogin: LoginService = {
  getLoginStatus(done) {
    if (globalThis.FB) globalThis.FB.getLoginStatus((answer) => done(loginOf(answer)));
    else done(null);
  },

  login(done) {
    const options = { scope: 'email', return_scopes: true };
    const onAnswer = (answer: LoginStatus) => {
      const login = loginOf(answer);
      const scopes = answer.authResponse?.grantedScopes;
      done(login && scopes ? { ...login, scopes: scopes.split(',') } : null);
    };
    if (globalThis.FB) globalThis.FB.login(onAnswer, options);
    else done(null);
  },

  /** The player stays logged in at the network, whose other pages he may have open. */
  logout: (done) => done(),

  /** Without "nofilter" only friends are offered who do not play yet. */
  invite(recipients, message, done) {
    const filters = recipients === 'nofilter' ? {} : { filters: ['app_non_users'] };
    globalThis.FB?.ui({ method: 'apprequests', message, ...filters }, (answer) => {
      if (answer?.request && answer.to) done(answer.to);
    });
  },

  share() {},
};

/** Over the apps' own code. */
export const appLogin: LoginService = {
  getLoginStatus(done) {
    if (!native.FacebookHelper) return done(null);
    native.FacebookHelper.getLoginStatus({
      onGetLoginStatus(status) {
        let login: Login | null = null;
        try {
          login = loginOf(JSON.parse(status) as LoginStatus);
        } catch {
          // The error itself would quote the status, and with it the token.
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
