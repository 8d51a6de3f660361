import { avatarDiscColors } from '#art/social';
import { AppConfig, runtime } from '#data/Config';
import { OWN_PHOTO } from '#data/avatars';
import type { Photo } from '#engine/photo';
import { loadPictures } from '#engine/pictures';
import { native } from '#framework/native/native';
import { portrait, Portrait, type PortraitProps } from '#framework/pieces/portrait';
import { LocalStorage } from '#framework/util/LocalStorage';
import { LogUtil } from '#framework/util/LogUtil';
import { cleanPhotoUrl } from '#model/cleanIcon';
import { now } from '#model/now';
import type { TarvelUser } from '#model/TarvelUser';
import { ITarvel } from '#network/ITarvel';
import { IFacebook } from '#platform/social/IFacebook';
import { loadUserPhoto } from './loadUserPhoto';

const DEFAULT_AVATAR = 'avatar/default';
/** Computer players' pictures, by avatar number. */
const COMPUTER_AVATARS: Record<string, string> = {
  101: 'face/robot',
  102: 'avatar/201',
  103: 'avatar/202',
  104: 'avatar/203',
};

/** How long an app uses a downloaded photo before downloading it again, in seconds. */
const PHOTO_LIFETIME = 3600;

/**
 * Shows a player's avatar, or their photo from the web. The default avatar is shown until a photo has loaded, or if
 * loading fails. The widget can be reused for another user: photos of earlier users that load late are ignored.
 */
export class FacebookIcon extends Portrait {
  static override readonly className: string = 'FacebookIcon';

  user: TarvelUser | null = null;
  /** Set this if the screen shows no other avatars. Only this avatar is then loaded, not the file with all avatars. */
  isOnlyAvatar = false;
  /** URL of the most recently requested photo. */
  isLoadingUrl = '';

  override set avatar(pictureName: string) {
    if (this.isOnlyAvatar && pictureName.startsWith('avatar/'))
      loadPictures(pictureName.replace('/', '-')).catch(() => {});
    super.avatar = pictureName;
  }

  initWithTarvelUser(user: TarvelUser | null) {
    this.#reset(user);
    if (!user) return;
    const { strIconID: avatarIdOrUrl, newIcon, strIToken, strFBID } = user;
    const { isInstantGame } = runtime;
    const hasOwnPhoto = Number(avatarIdOrUrl) === OWN_PHOTO;
    if (newIcon && (hasOwnPhoto || !isInstantGame)) {
      this.#showCachedPhoto(newIcon);
      return;
    }
    if (avatarIdOrUrl.startsWith('http')) {
      this.#showCachedPhoto(avatarIdOrUrl);
      return;
    }
    const hasSocialPhoto = strIToken !== '' || (user.isFacebookLogin() && hasOwnPhoto);
    const hasAvatar = isInstantGame ? !hasOwnPhoto : !hasSocialPhoto;
    if (hasAvatar) {
      this.updateIconByIconId(Number(avatarIdOrUrl) < 1 ? 1 : avatarIdOrUrl);
      return;
    }
    const photoUrl = this.#findPhotoUrl(user);
    if (photoUrl && (strIToken || isInstantGame)) this.#onIconUrlGet(strFBID, photoUrl);
    else this.updateIcon();
  }

  /**
   * Returns the URL of a user's photo. In instant games, the host platform provides the photos of the player's friends.
   */
  #findPhotoUrl({ strIconUrl, strFBID }: TarvelUser) {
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

  /** Shows the avatar with this number, or the default avatar if the number is unknown. */
  updateIconByIconId(avatarId: string | number) {
    this.isLoadingUrl = '';
    const pictureName =
      COMPUTER_AVATARS[avatarId] ?? (avatarId in avatarDiscColors ? `avatar/${avatarId}` : DEFAULT_AVATAR);
    this.avatar = pictureName;
    if (pictureName === DEFAULT_AVATAR && Number(avatarId) !== -1)
      LogUtil.warn('FacebookIcon', `Down System Head Icon Fail ${avatarId}`);
    if (AppConfig.VIDEO_RECORD && pictureName !== DEFAULT_AVATAR && this.#isCurrentPlayer)
      this.#showRecolouredAvatar(pictureName);
  }

  get #isCurrentPlayer() {
    return !this.user || this.user.userId === ITarvel.getCurPlayer()?.userId;
  }

  /** Shows the player's avatar in different colours. Used for recording videos of the game. */
  #showRecolouredAvatar(pictureName: string) {
    void loadPictures('fakes').catch(() => {});
    this.avatarPicture.frame = `fake-${pictureName}`;
  }

  updateIcon() {
    const socialId = this.user?.strFBID;
    if (!socialId) return;
    const requestPhotoUrl = () =>
      IFacebook.getIconUrl(socialId, (id, photoUrl) => this.#onIconUrlGet(id, photoUrl));
    if (runtime.isBrowser) {
      const cachedPhoto = LocalStorage.getHeadIcon(socialId);
      if (cachedPhoto) this.photo = cachedPhoto;
      else requestPhotoUrl();
      return;
    }
    const downloadedAt = LocalStorage.getNumber(LocalStorage.keys.HEAD_ICON_EXPIRE_DATA + socialId);
    if (now() - downloadedAt <= PHOTO_LIFETIME) this.#showPhoto(getPhotoPath(socialId), '', requestPhotoUrl);
    else requestPhotoUrl();
  }

  /** Called once the URL of a social network photo is known. */
  #onIconUrlGet(socialId: string, photoUrl: string) {
    if (this.isDestroyed || !this.user || this.user.strFBID !== socialId) return;
    if (runtime.isBrowser || this.user.strIToken)
      return this.#showCachedPhoto(cleanPhotoUrl(photoUrl), socialId);
    IFacebook.downIcon(socialId, photoUrl, getPhotoPath(socialId), (id, path) => {
      if (!this.isDestroyed && this.user?.strFBID === id) this.#showPhoto(path);
    });
  }

  /** Shows the user's cached photo, or downloads the photo if none is cached. */
  #showCachedPhoto(photoUrl: string, userId = this.user?.strTRID || this.user?.strFBID || '') {
    const cachedPhoto = runtime.isBrowser && userId ? LocalStorage.getHeadIcon(userId) : null;
    if (cachedPhoto) this.photo = cachedPhoto;
    else if (photoUrl) this.#showPhoto(photoUrl, userId);
    // There is no URL, for example because the settings do not list the photo's host.
    else LogUtil.warn('FacebookIcon', `strUrl is null:${photoUrl}`);
  }

  /** Loads and shows a photo. `onFailure` is called if it cannot be loaded, for example because its file is missing. */
  #showPhoto(photoUrl: string, userId = '', onFailure?: () => void) {
    const description = photoUrl === this.isLoadingUrl ? 'same head' : 'head';
    LogUtil.debug('FacebookIcon', `loading ${description} icon url:${photoUrl}`);
    this.isLoadingUrl = photoUrl;
    const isStillWanted = () => this.isLoadingUrl === photoUrl && !this.isDestroyed;
    const showIfStillWanted = (photo: Photo) => {
      if (isStillWanted()) this.photo = photo;
    };
    loadUserPhoto(photoUrl, userId).then(showIfStillWanted, (error: unknown) => {
      LogUtil.warn('FacebookIcon', `Down Facebook Icon Fail ${String(error)}`);
      if (isStillWanted()) onFailure?.();
    });
  }
}

/** Returns the path where an app stores a user's photo from the social network. */
const getPhotoPath = (socialId: string) => `${native.writablePath ?? ''}${socialId}.jpg`;

export const headIcon = (props?: PortraitProps): FacebookIcon => portrait(props, FacebookIcon);
