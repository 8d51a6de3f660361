import { expect, it } from 'vitest';
import { RoomMsgHistory } from '#model/RoomMsgHistory';
import { TarvelUser } from '#model/TarvelUser';
import { user } from '#testing/TestLogin';

const FAMILY = '👩‍👩‍👧‍👦';

it.each([
  ['Zoë + Bo', 'Zoë + Bo'],
  ['\u202eadmin\u2066\u200f', 'admin'],
  ['Bo\r\nwins\u2028\u0007', 'Bowins'],
  [`a${'\u0301'.repeat(40)}b`, 'a\u0301\u0301\u0301b'],
  [`a${'\u0301\u200d'.repeat(40)}b`, `a${'\u0301\u200d'.repeat(3)}b`],
  [FAMILY.repeat(80), FAMILY.repeat(30)],
  [`Bo${'ᄀ'.repeat(5000)}`, 'Bo'],
])('removes harmful characters from the names of other players (case %#)', (sent, shown) => {
  const seated = new TarvelUser();
  seated.initWithSFSPlayer(user({ n: encodeURIComponent(sent) }));
  expect(seated.trProfile.strTRName).toBe(shown);
});

it('removes harmful characters from chat messages and limits them to 70 characters', () => {
  const history = new RoomMsgHistory();
  const msg = encodeURIComponent(`\u202e1 + 1\n${FAMILY.repeat(80)}`);
  history.onMsgReceived('PublicMessage', { id: '21', name: '\u202eBo', msg });
  expect(history.getAllMsg()).toEqual([{ id: '21', name: 'Bo', msg: `1 + 1${FAMILY.repeat(65)}` }]);
});
