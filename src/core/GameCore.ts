/** The hub through which every screen and manager reaches the others. */
export interface GameCore {
  readonly os: 'Browser' | 'Android' | 'iOS' | 'Native';
  readonly gameVersion: string;
  readonly hotfixVersion: string;
  readonly deviceModel: string;
  readonly deviceId: string;
}
