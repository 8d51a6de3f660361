import type { Mail } from '#model/TarvelEmailBox';

/** What the older mail knows: coins, plain letters, and two kinds of gifts. */
const COINS = 0;
const TEXT = 1;
const BANK = 2;
const SENT = 3;

export const isEmailClaimable = ({ type }: Pick<Mail, 'type'>) => [COINS, BANK, SENT].includes(type);
export const isBankGift = ({ type }: Pick<Mail, 'type'>) => type === BANK;
export const emailActualChips = ({ amount }: Pick<Mail, 'amount'>) => amount ?? 0;

/** The oldest first. Newer kinds have the newer mailbox, and coins that were taken are gone. */
export const listEmails = (mails: readonly Mail[]) =>
  mails
    .filter(({ type, isread }) => type === TEXT || (type === COINS && !isread))
    .sort((a, b) => a.senddate - b.senddate);
