import { runtime } from '#data/Config';
import { settings } from '#data/settings';
import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import { LanguageData } from '#framework/util/LanguageData';
import { LogUtil } from '#framework/util/LogUtil';
import { ITarvel } from '#network/ITarvel';
import { IFacebook } from '#platform/social/IFacebook';

const log = (text: string) => LogUtil.info('HelloWorld', text);

/** A screen for developers that tests the language, the connection and the login without the rest of the game. */
export class HelloWorld extends Component {
  static override readonly className: string = 'HelloWorld';

  label!: Label;
  text = 'Hello, World!';

  override onLoad() {
    log('==========');
    this.label.string = this.text;
    LanguageData.init('hi');
    ITarvel.init();
    for (const name of ['Connect', 'logined', 'getUserInfo', 'Logout'] as const)
      ITarvel.addListener(name, this, () => this.#showStatus(`"${name}" has come`));
  }

  override onDestroy() {
    ITarvel.removeListenerWithTarget(this);
  }

  override update() {
    ITarvel.update();
  }

  #showStatus(text: string) {
    log(text);
    this.label.string = text;
  }

  readonly tests: Readonly<Record<string, () => void>> = {
    Language: () => {
      LanguageData.init('en');
      LanguageData.updateSceneRenderers();
      this.#showStatus(`The language is "${LanguageData.language}"`);
    },
    'Social login': () => IFacebook.login((id) => this.#showStatus(`Social login: ${id ?? 'refused'}`)),
    Connect: () => {
      const { host, webPort, nativePort } = settings.server;
      ITarvel.connect(host, runtime.isBrowser ? webPort : nativePort);
    },
    'Connect again': () => ITarvel.connectRetry(),
    'Guest login': () =>
      ITarvel.login(
        '',
        { isaccount: false, type: 'guest', deviceid: 'developer', platform: 3, version: '1.0', release: 1 },
        null,
      ),
    Logout: () => ITarvel.logout(),
  };
}
