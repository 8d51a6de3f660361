import { GIN_ROOM_TYPE } from '#data/VornixConfig';
import { GAME_TYPE, MOST_POINTS } from '#rules/gin/variants';
import type { Answer } from '#network/protocol/types';
import { Refused } from '../Guest';
import { playFor } from '../playFor';
import { claimPrizes } from '../playTournament';
import { wait, type Change, type Customer, type Deed } from './Customer';

/** In milliseconds: nobody thinks longer about a move, nor waits longer for an answer to his challenge. */
const LONGEST_THOUGHT = 20;
const LONGEST_WAIT = 1000;
const PLAYS_ON = 0.4;
const IS_FRIENDLY = 0.2;
const ROSE = { id: 1, price: 100 };
/** How often his line is lost in a game, and after how many messages at most. */
const CUTS = 0.15;
const LATEST = 60;

/** His line is lost now and again for as long as he plays. */
async function loseLines(customer: Customer, isPlaying: () => boolean): Promise<never> {
  const { guest, random } = customer;
  while (random() < CUTS) {
    await new Promise<void>((done) => {
      let left = Math.ceil(random() * LATEST);
      const end = guest.listen(() => {
        if (!isPlaying()) end();
        if (--left > 0 || !guest.room || !isPlaying()) return;
        end();
        done();
      });
    });
    await customer.blink();
  }
  return new Promise(() => {});
}

/** What a game at this table can bring, as the room tells; the winner's and the loser's part come first. */
function readTerms({ room }: Customer['guest']): Change[] {
  const read = (name: string) => room.getVariable(name)?.value as number | undefined;
  const stake = read('ba') ?? 0;
  const prize = read('pl');
  if (!stake) return [{}];
  if (prize !== undefined) return [{ coins: prize - stake }, { coins: -stake }, {}];
  // A game by points brings nothing that could be known before.
  return Array.from({ length: 2 * MOST_POINTS + 1 }, (_, points) => ({
    coins: (points - MOST_POINTS) * stake,
  }));
}

/** He plays with whoever `search` finds, and perhaps again. Only after a search others come if his rival goes. */
async function play(customer: Customer, gameType: number, search: () => Promise<unknown>, isSearch = true) {
  const { guest, random, userId } = customer;
  customer.isFree = false;
  let game: { readonly terms: Change[]; tell(change: Change): void } | null = null;
  let lastRound = 0;

  function getReady() {
    if (!game) {
      const terms = readTerms(guest);
      game = { terms, tell: customer.venture(terms) };
    }
    guest.send('ready');
  }
  function beFriendly() {
    const rivals = guest.room.getUserList().filter(({ name }) => name !== String(userId));
    const ids = rivals.map(({ name }) => Number(name));
    customer.venture([{ coins: -ROSE.price }, {}]);
    guest.send('sendgift', { accpet_id: ids, gift_id: ROSE.id });
    for (const i of ids) guest.send('addFriReq', { i });
  }
  function finish({ order, roundId, win }: Answer<'ginresult'>) {
    lastRound = roundId;
    const isKnown = game?.terms.length === 3;
    if (isKnown) game!.tell(game!.terms[order - 1]!);
    else if (win) game?.tell({ coins: win });
    game = null;
    const playsOn = random() < PLAYS_ON;
    if (playsOn) getReady();
    return !playsOn;
  }

  const endPlay = playFor(guest, gameType, random, (act) => {
    // He may have been put out by then.
    void wait(random() * LONGEST_THOUGHT).then(() => guest.room && act());
  });
  let endHearing = () => {};
  const isOver = new Promise<void>((done) => {
    let isFriendly = random() < IS_FRIENDLY;
    endHearing = guest.listen((command, message) => {
      if (command === 'starttime') {
        // Whoever has come may wish another stake than the one before him.
        game?.tell({});
        game = null;
        getReady();
      }
      if (command === 'rummystart' && isFriendly) {
        isFriendly = false;
        beFriendly();
      }
      if (command === 'addFriReq') guest.send('addFriDec', { i: message.num as number });
      const isAlone = command === 'UserExitRoom' && (message.isItMe || lastRound > 0 || !isSearch);
      if (command === 'gintourresult' || isAlone) done();
      // Whoever comes back may hear of the last game again.
      const isNews = command === 'ginresult' && message.roundId !== lastRound;
      if (isNews && finish(message as unknown as Answer<'ginresult'>)) done();
    });
  });
  let isPlaying = true;
  try {
    await Promise.race([isOver, loseLines(customer, () => isPlaying), search().then(() => isOver)]);
  } finally {
    isPlaying = false;
    endPlay();
    endHearing();
  }
}

/** By what he has: whoever is rich may not play with the poor. */
function levelOf({ balances: { coins } }: Customer) {
  if (coins <= 250_000) return { roomLv: 1, stakes: [500, 1000, 1500] };
  return coins <= 1_000_000 ? { roomLv: 2, stakes: [2000, 5000] } : { roomLv: 3, stakes: [10_000, 50_000] };
}

/** Somebody who wishes the same, or a computer player. */
export const search =
  (gtype: number, rtype: number, isChosen = false): Deed =>
  (customer) => {
    const { roomLv, stakes } = levelOf(customer);
    const terms = isChosen
      ? { manual: true, score: 10, bet: customer.pick(stakes) }
      : { manual: false, score: 0, bet: 0 };
    const level = rtype === GIN_ROOM_TYPE.BY_POINT ? 1 : roomLv;
    const wish = { gtype, rtype, ...terms, roomLv: level };
    return play(customer, gtype, () => customer.guest.ask('ginmatch', wish));
  };

const isMember = new WeakSet<Customer>();

/** For some days, which is longer than this one. */
async function openPrivateTables(customer: Customer) {
  if (isMember.has(customer)) return;
  const tell = customer.venture([{ diamonds: -30 }, {}]);
  await customer.guest.ask('privateexhange', { i: 1 });
  tell({ diamonds: -30 });
  isMember.add(customer);
}

/** A friend, or else anybody who is free. */
export const challenge =
  (rtype: number): Deed =>
  async (customer) => {
    const { guest } = customer;
    customer.isFree = false;
    if (rtype === GIN_ROOM_TYPE.PRIVATE) await openPrivateTables(customer);
    const bet = 1000;
    const gtype = customer.pick(Object.values(GAME_TYPE));
    const friends = Object.values((await guest.ask('getchallengefriend', { i: bet })).onlinefabovebet);
    const others = Object.values((await guest.ask('getchallengeuser', { i: bet })).onlineusers);
    const rivals = friends.length ? friends.map(({ userinfo }) => userinfo.id) : others.map(({ id }) => id);
    if (!rivals.length) return;
    const ask = async () => {
      const said = guest.next('reschallenge');
      guest.send('sendchallenge', {
        match: { gtype, rtype, manual: true, score: 10, bet, roomLv: 1 },
        userId: customer.pick(rivals),
      });
      const answer = await Promise.race([said, wait(LONGEST_WAIT)]);
      if (answer?.i) return;
      guest.send('cancelchallenge');
      // The other may have just said yes.
      const { inRoom } = await guest.ask('reconnectStatus');
      if (!inRoom) throw new Refused('Nobody comes');
    };
    await play(customer, gtype, ask, false);
  };

/** To a challenge. */
export const sayYes: Deed = (customer) => {
  const { matchId, gameType } = customer.invitation!;
  customer.invitation = null;
  const answer = async () => {
    // He hears of it only if there will be no game.
    await customer.guest.ask('reschallenge', { matchId, res: true });
    throw new Refused('The challenger is gone');
  };
  return play(customer, gameType, answer, false);
};

export async function compete(customer: Customer) {
  const { guest } = customer;
  const tellPrize = customer.venture(null);
  tellPrize({ coins: await claimPrizes(guest) });
  const { ingame, joingame, fee } = await guest.ask('gintour');
  if (!ingame) return;
  if (!joingame) {
    const tell = customer.venture([{ coins: -fee }, {}]);
    await guest.ask('joingintour');
    tell({ coins: -fee });
  }
  await play(customer, GAME_TYPE.KNOCK_AND_GIN, () => guest.ask('gintourmatch'));
}
