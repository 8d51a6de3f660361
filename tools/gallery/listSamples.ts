import { avatarDiscColors } from '#art/social';
import { headIcon } from '#core/avatars/FacebookIcon';
import { Node } from '#engine/node';
import { button, priceButton } from '#framework/pieces/buttons';
import { checkMark } from '#framework/pieces/checkMark';
import { list } from '#framework/pieces/list';
import { listRow } from '#framework/pieces/listRow';
import { money } from '#framework/pieces/money';
import { picture } from '#framework/pieces/picture';
import { tabs } from '#framework/pieces/tabs';
import { text } from '#framework/pieces/text';
import { popupWindow } from '#framework/pieces/windows';

export const AVATARS = Object.keys(avatarDiscColors).map((name) => `avatar/${name}`);
const NAMES = [
  'Amara',
  'Jonas',
  'Mei Lin',
  'Captain Paws of the Seven Seas',
  'Sofia',
  'Łukasz',
  '🦊 Foxy 🦊',
];

interface SampleFriend {
  name: string;
  avatar: string;
  level: number;
  coins: number;
  hasReceivedCoins: boolean;
}

const createFriends = (count: number): SampleFriend[] =>
  Array.from({ length: count }, (_, index) => ({
    name: NAMES[index % NAMES.length]!,
    avatar: AVATARS[index % AVATARS.length]!,
    level: (index * 7) % 130,
    coins: 900 + index ** 3 * 317,
    hasReceivedCoins: index % 3 === 2,
  }));

/**
 * Creates a row for a list of friends. The list reuses its rows while it scrolls, so `show` fills the row with another
 * friend.
 */
function friendRow() {
  const portrait = headIcon({ size: 72 });
  const nameLabel = text('', 'name');
  const coins = money('coin');
  const sendButton = button(
    'blue',
    'Send',
    { icon: 'icon/coin', width: 132 },
    () => (sendButton.interactable = false),
  );
  const { node } = listRow({
    start: portrait,
    lines: [nameLabel, coins],
    end: [button('violet', 'Remove', { size: 'small' }), sendButton],
  });
  return {
    node,
    show(friend: SampleFriend) {
      nameLabel.string = friend.name;
      portrait.avatar = friend.avatar;
      portrait.level = friend.level;
      coins.amount = friend.coins;
      sendButton.interactable = !friend.hasReceivedCoins;
    },
  };
}

function avatarTile() {
  const portrait = headIcon({ size: 88 });
  const mark = checkMark({ x: 34, y: -34, scale: 1 });
  return {
    node: new Node({}, portrait, mark),
    show(avatar: string, index: number) {
      portrait.avatar = avatar;
      mark.node.active = index === 4;
    },
  };
}

/** Samples of lists, written in the same way as in the game's layouts. */
export const listSamples: Record<string, () => Node> = {
  'List in a window': () => {
    const rows = list({ size: 86 }, friendRow);
    rows.data = createFriends(300);
    return popupWindow({
      width: 820,
      height: 552,
      title: text('300 friends', 'title'),
      content: [rows],
      onClose() {},
    });
  },

  Lists: () => {
    const narrow = list({ size: 86, width: 520, height: 420, x: -280, y: -40, hasWell: true }, friendRow);
    const grid = list(
      { size: 96, columns: 4, width: 470, height: 260, x: 260, y: 40, hasWell: true },
      avatarTile,
    );
    const strip = list(
      { size: 96, axis: 'horizontal', width: 470, height: 112, x: 260, y: -190, margin: 8, hasWell: true },
      avatarTile,
    );
    const show = (count: number) => {
      narrow.data = createFriends(count);
      grid.data = strip.data = Array.from({ length: count }, (_, index) => AVATARS[index % AVATARS.length]!);
    };
    show(60);
    return new Node(
      {},
      narrow,
      grid,
      strip,
      tabs(['60 entries', '5 entries', 'None'], { width: 420, y: 240 }, (index) => show([60, 5, 0][index]!)),
    );
  },

  'List rows': () => {
    const face = headIcon({ size: 72 });
    face.avatar = 'face/fox';
    const long = 'A name that is much too long for the little room that it has here';
    return new Node(
      {},
      listRow({
        y: 200,
        width: 600,
        height: 62,
        lines: [text('A name', 'name'), text('What is said of it', 'second')],
      }),
      listRow(
        {
          y: 110,
          width: 600,
          height: 62,
          start: picture('icon/coin', { width: 48, height: 48 }),
          lines: [text('All of it can be pressed', 'name')],
          end: [picture('glyph/next', { width: 28, height: 28 })],
        },
        () => {},
      ),
      listRow({
        width: 600,
        height: 86,
        start: face,
        lines: [text(long, 'name'), money('coin', 12_800)],
        end: [button('violet', 'Remove', { size: 'small' }), priceButton('green', 'gem-stone', 20)],
      }),
    );
  },
};
