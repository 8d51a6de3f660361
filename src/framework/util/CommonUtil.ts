import { runtime } from '#data/Config';
import { native } from './native';
import { stringformat, stringformatOne } from './StingUtil';
import { table } from './TableUtil';

let deviceId = '';

/** Same form as ever, a number and the time, but not to be guessed: it is all that a guest logs in with. */
function newDeviceId() {
  const [random = 0] = crypto.getRandomValues(new Uint32Array(1));
  return `${random % 1_000_000}${Date.now()}`;
}

function webDeviceId(): string {
  try {
    const stored = localStorage.getItem('Token');
    if (stored) return stored;
    const made = newDeviceId();
    localStorage.setItem('Token', made);
    return made;
  } catch {
    // Without storage the id lasts as long as the page.
    return newDeviceId();
  }
}

const two = (n: number) => stringformatOne(n, 2);

export const CommonUtil = {
  stringformat,
  stringformatOne,

  getDeviceId(): string {
    console.info(`-------------------- ${runtime.isBrowser ? 'Web' : 'Native'} ----------------`);
    if (!runtime.isBrowser) return native.DeviceUtil?.getUUID() ?? '';
    return (deviceId ||= webDeviceId());
  },

  /** Hours, minutes and seconds; hours have as many digits as they need. */
  getTimeString(seconds: number): string {
    const hours = Math.floor(seconds / 3600);
    const minutes = Math.floor(seconds / 60) % 60;
    return [hours, minutes, Math.floor(seconds) % 60].map((part) => String(part).padStart(2, '0')).join(':');
  },

  /** A decoded message as the game reads it: lists keyed from 1, 64-bit numbers as plain ones. */
  convertNetDataLong(record: object): Record<string, unknown> {
    return Object.fromEntries(Object.entries(record).map(([key, value]) => [key, plain(value)]));
  },

  /** The last part of an address, without query and anchor. */
  getFilename: (address = '') =>
    address
      .replace(/[?#].*$/, '')
      .split('/')
      .at(-1)!,

  convertCachePath: (address: string, folder: string) =>
    `${folder}${folder.endsWith('/') ? '' : '/'}${CommonUtil.getFilename(address)}`,

  sumOfArray: (numbers: readonly number[]) => numbers.reduce((sum, number) => sum + number, 0),
  averageOfArray: (numbers: readonly number[]) => CommonUtil.sumOfArray(numbers) / numbers.length,

  /** What a crash report of the apps should tell. */
  putCrashReportUserData(key: string, value: string) {
    if (!runtime.isBrowser) native.DeviceUtil?.putCrashReportUserData?.(key, value);
  },

  getDeviceDetail: () => (runtime.os === 'Android' ? native.DeviceUtil?.getDeviceDetail?.() : undefined),

  convertToISTTime(seconds: number): string {
    const date = new Date((seconds + 5.5 * 3600) * 1000);
    const day = [two(date.getUTCDate()), two(date.getUTCMonth() + 1), date.getUTCFullYear()].join('/');
    return `${day} ${[date.getUTCHours(), date.getUTCMinutes(), date.getUTCSeconds()].map(two).join(':')}`;
  },

  /** Fills the first run of each of Y, m, d, H, M and S; a run longer than one letter is padded to its length. */
  dateFormat(pattern: string, date: Date): string {
    const parts = {
      Y: date.getFullYear(),
      m: date.getMonth() + 1,
      d: date.getDate(),
      H: date.getHours(),
      M: date.getMinutes(),
      S: date.getSeconds(),
    };
    return Object.entries(parts).reduce(
      (text, [letter, value]) =>
        text.replace(new RegExp(`${letter}+`), (run) => String(value).padStart(run.length, '0')),
      pattern,
    );
  },
};

function plain(value: unknown): unknown {
  if (typeof value === 'bigint') return Number(value);
  if (value === undefined || value === null) return null;
  if (Array.isArray(value)) return table.createFromArray(value.map(plain));
  return typeof value === 'object' ? CommonUtil.convertNetDataLong(value) : value;
}
