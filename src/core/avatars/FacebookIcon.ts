import { avatarDiscColors } from '#art/social';
import { AppConfig, runtime } from '#data/Config';
import { OWN_PHOTO } from '#data/avatars';
import type { Photo } from '#engine/photo';
import { loadPictures } from '#engine/pictures';
import { native } from '#framework/native/native';
import { portrait, Portrait, type PortraitProps } from '#framework/pieces/portrait';
import { LocalStorage } from '#framework/util/LocalStorage';
import { LogUtil } from '#framework/util/LogUtil';
import { cleanAddress } from '#model/cleanIcon';
import { now } from '#model/now';
import type { TarvelUser } from '#model/TarvelUser';
import { ITarvel } from '#network/ITarvel';
import { IFacebook } from '#platform/social/IFacebook';
import { loadUserPhoto } from './loadUserPhoto';

const DEFAULT_AVATAR = 'avatar/default';
/** Pictures of the computer players, by their avatar numbers. */
const COMPUTER_AVATARS: Record<string, string> = {
  101: 'face/robot',
  102: 'avatar/201',
  103: 'avatar/202',
  104: 'avatar/203',
};

/** Seconds for which an app uses a downloaded photo before it requests the latest one. */
const PHOTO_LIFETIME = 3600;

/**
 * Shows a player's avatar, or their photo from the web. Until a photo has loaded, or if it cannot be loaded, the
 * default avatar is shown. The same widget can show several users in turn; photos that load late are ignored.
 */
export class FacebookIcon extends Portrait {
  static override readonly className: string = 'FacebookIcon';

  user: TarvelUser | null = null;
  /** Set this if no other avatars are on the screen. Then a single avatar is loaded, not the file with all of them. */
  isOnlyAvatar = false;
  /** Address of the photo that was requested last. */
  isLoadingUrl = '';

  override set avatar(face: string) {
    if (this.isOnlyAvatar && face.startsWith('avatar/')) loadPictures(face.replace('/', '-')).catch(() => {});
    super.avatar = face;
  }

  initWithTarvelUser(user: TarvelUser | null) {
    this.#reset(user);
    if (!user) return;
    const { strIconID: icon, newIcon, strIToken, strFBID } = user;
    const photo = this.#findPhoto(user);
    const hasOwnPhoto = Number(icon) === OWN_PHOTO;
    const isSocial = strIToken !== '' || (user.isFacebookLogin() && hasOwnPhoto);
    if (newIcon && (hasOwnPhoto || !runtime.isInstantGame)) this.#loadCachedPhoto(newIcon);
    else if (icon.startsWith('http')) this.#loadCachedPhoto(icon);
    else if (runtime.isInstantGame ? !hasOwnPhoto : !isSocial)
      this.updateIconByIconId(Number(icon) < 1 ? 1 : icon);
    else if (photo && (strIToken || runtime.isInstantGame)) this.#onIconUrlGet(strFBID, photo);
    else this.updateIcon();
  }

  /**
   * Returns the address of a user's photo. In instant games, the host platform provides the photos of the player's
   * friends.
   */
  #findPhoto({ strIconUrl, strFBID }: TarvelUser) {
    return strIconUrl || (ITarvel.gameCore?.friendsMng?.getStrIconUrl(strFBID) ?? '');
  }

  /** Shows the photo from the social network, even if the user has chosen an avatar. */
  initWithFBIcon(user: TarvelUser) {
    this.#reset(user);
    this.updateIcon();
  }

  #reset(user: TarvelUser | null) {
    this.user = user;
    this.isLoadingUrl = '';
    this.avatar = DEFAULT_AVATAR;
  }

  /** Shows an avatar by its number. Unknown numbers show the default avatar. */
  updateIconByIconId(id: string | number) {
    this.isLoadingUrl = '';
    const face = COMPUTER_AVATARS[id] ?? (id in avatarDiscColors ? `avatar/${id}` : DEFAULT_AVATAR);
    this.avatar = face;
    if (face === DEFAULT_AVATAR && Number(id) !== -1)
      LogUtil.warn('FacebookIcon', `Down System Head Icon Fail ${id}`);
    if (AppConfig.VIDEO_RECORD && face !== DEFAULT_AVATAR && this.#isCurrentPlayer)
      this.#showRecolouredAvatar(face);
  }

  get #isCurrentPlayer() {
    return !this.user || this.user.userId === ITarvel.getCurPlayer()?.userId;
  }

  /** For recorded videos: shows the player's avatar in different colours. */
  #showRecolouredAvatar(face: string) {
    void loadPictures('fakes').catch(() => {});
    this.avatarPicture.frame = `fake-${face}`;
  }

  /** Shows the user's photo from the social network. */
  updateIcon() {
    const socialId = this.user?.strFBID;
    if (!socialId) return;
    const ask = () => IFacebook.getIconUrl(socialId, (id, address) => this.#onIconUrlGet(id, address));
    const downloaded = LocalStorage.getNumber(LocalStorage.keys.HEAD_ICON_EXPIRE_DATA + socialId);
    if (!runtime.isBrowser && now() - downloaded <= PHOTO_LIFETIME)
      return this.#showPhoto(getPhotoPath(socialId), '', ask);
    const known = runtime.isBrowser && LocalStorage.getHeadIcon(socialId);
    if (known) this.photo = known;
    else ask();
  }

  #onIconUrlGet(socialId: string, address: string) {
    if (this.isDestroyed || !this.user || this.user.strFBID !== socialId) return;
    if (runtime.isBrowser || this.user.strIToken)
      return this.#loadCachedPhoto(cleanAddress(address), socialId);
    IFacebook.downIcon(socialId, address, getPhotoPath(socialId), (id, path) => {
      if (!this.isDestroyed && this.user?.strFBID === id) this.#showPhoto(path);
    });
  }

  #loadCachedPhoto(address: string, userId = this.user?.strTRID || this.user?.strFBID || '') {
    const known = runtime.isBrowser && userId ? LocalStorage.getHeadIcon(userId) : null;
    if (known) this.photo = known;
    else if (address) this.#showPhoto(address, userId);
    // For example, the settings do not allow this address.
    else LogUtil.warn('FacebookIcon', `strUrl is null:${address}`);
  }

  /** Loads and shows a photo. `onLost` is called if it cannot be loaded, for example because its file is missing. */
  #showPhoto(address: string, userId = '', onLost?: () => void) {
    const what = address === this.isLoadingUrl ? 'same head' : 'head';
    LogUtil.debug('FacebookIcon', `loading ${what} icon url:${address}`);
    this.isLoadingUrl = address;
    const isWanted = () => this.isLoadingUrl === address && !this.isDestroyed;
    const show = (photo: Photo) => {
      if (isWanted()) this.photo = photo;
    };
    loadUserPhoto(address, userId).then(show, (error: unknown) => {
      LogUtil.warn('FacebookIcon', `Down Facebook Icon Fail ${String(error)}`);
      if (isWanted()) onLost?.();
    });
  }
}

/** Returns where an app stores a user's photo from the social network. */
const getPhotoPath = (socialId: string) => `${native.writablePath ?? ''}${socialId}.jpg`;

export const headIcon = (props?: PortraitProps): FacebookIcon => portrait(props, FacebookIcon);
