import { settings } from '#data/settings';

/** Shows the default head. */
const NONE = 'default';

function read(address: string): URL | null {
  try {
    return new URL(address);
  } catch {
    return null;
  }
}

/** The address of a picture that may be shown, always encrypted; empty for a place that the settings do not name. */
export function cleanAddress(address: string): string {
  const { folder, hosts } = settings.faces;
  const url = read(address.replace(/^http:/i, 'https:'));
  const isKnown = url?.protocol === 'https:' && [read(folder)?.host, ...hosts].includes(url.host);
  return isKnown ? url.href : '';
}

/** What players say of their picture: the number of a built-in one, an address, or "@" and a name in the folder. */
export function cleanIcon(icon: string): string {
  if (/^-?\d+$/.test(icon)) return icon;
  const [, name] = /^@([\w-]+)$/.exec(icon) ?? [];
  return cleanAddress(name ? `${settings.faces.folder}${name}.jpg` : icon) || NONE;
}
