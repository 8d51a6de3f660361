/** The functions that this game uses from the social network's script for web pages. */
export interface SocialSdk {
  init(options: { appId: string; xfbml: boolean; version: string }): void;
  getLoginStatus(done: (answer: LoginStatus) => void): void;
  login(done: (answer: LoginStatus) => void, options: { scope: string; return_scopes: boolean }): void;
  ui(
    options: { method: 'apprequests'; message: string; filters?: readonly string[] },
    done: (answer?: { request?: string; to?: readonly string[] }) => void,
  ): void;
  ui(
    options: { method: 'pay'; action: 'purchaseitem'; product: string; quantity: number },
    done: (answer?: { payment_id?: string | number; status?: string }) => void,
  ): void;
  AppEvents: { logPageView(): void };
}

export interface LoginStatus {
  readonly status: string;
  readonly authResponse?: {
    readonly userID: string;
    readonly accessToken: string;
    /** Names of permissions, separated by commas. */
    readonly grantedScopes?: string;
  } | null;
}

declare global {
  // Global names defined by the script.
  var FB: SocialSdk | undefined;
  var fbAsyncInit: (() => void) | undefined;
}
