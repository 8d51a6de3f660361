import { settings } from '#data/settings';

/** Icon value that displays the default avatar. */
const DEFAULT_ICON = 'default';

function parseUrl(text: string): URL | null {
  try {
    return new URL(text);
  } catch {
    return null;
  }
}

/** Returns a picture's URL with HTTPS, or an empty string if the picture's host is not in the settings. */
export function cleanPhotoUrl(address: string): string {
  const { folder, hosts } = settings.playerPhotos;
  const url = parseUrl(address.replace(/^http:/i, 'https:'));
  const isAllowed = url?.protocol === 'https:' && [parseUrl(folder)?.host, ...hosts].includes(url.host);
  return isAllowed ? url.href : '';
}

/**
 * Checks a player's avatar, as received from the server: the number of a drawn avatar, a URL, or "@" followed by a file
 * name in the avatar folder. Anything else becomes the default avatar.
 */
export function cleanIcon(icon: string): string {
  if (/^-?\d+$/.test(icon)) return icon;
  const [, fileName] = /^@([\w-]+)$/.exec(icon) ?? [];
  return cleanPhotoUrl(fileName ? `${settings.playerPhotos.folder}${fileName}.jpg` : icon) || DEFAULT_ICON;
}
