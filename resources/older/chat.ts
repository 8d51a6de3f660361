import { EmojiCode } from '#data/EmojiCode';
import { Align } from '#engine/align';
import { make, Node } from '#engine/node';
import { prefab } from '#engine/prefab';
import { screen } from '#engine/screen';
import { ScrollView } from '#engine/scroll';
import { button, pictureButton } from '#framework/pieces/buttons';
import { picture } from '#framework/pieces/picture';
import { tabs } from '#framework/pieces/tabs';
import { text } from '#framework/pieces/text';
import { textField } from '#framework/pieces/textField';
import { dimmer, frame } from '#framework/pieces/windows';
import { LanguageData } from '#framework/util/LanguageData';
import { emojiFace } from '#game/table/chat/EmojiFace';
import { Chat, MessageTemplate } from '#older/chat/Chat';

export const pictures = ['table', 'moods', 'moods-more'];

const WIDTH = 1000;
const PHRASES = [1, 3, 4, 5, 6, 7, 8, 10, 12] as const;
const FACES = 10;

function bubble(): MessageTemplate {
  const view = make(MessageTemplate);
  const own = picture('kit/talk');
  view.background = own.node;
  view.showOwn = (isOwn) => (own.frame = isOwn ? 'kit/talk' : 'kit/row-white');
  view.node.add(
    own,
    (view.label = text('', 'body', { ink: 'onWhite' })),
    (view.emoji = emojiFace(44, { x: 40 })),
  );
  return view;
}

export const chat = prefab(Chat, (view) => {
  const phrases = PHRASES.map((number, index) => {
    const phrase = LanguageData.t(`label_text.quick_msg${number}`);
    const place = { x: -250, y: 190 - index * 44, width: 400, height: 40 };
    const made = pictureButton('kit/talk', place, () => view.sendMessage(phrase));
    made.node.add(text(phrase, 'label', { ink: 'onWhite', room: 380 }));
    return made;
  });
  const faces = EmojiCode.slice(0, FACES).map((code, index) => {
    const place = { x: -340 + (index % 3) * 90, y: 160 - Math.floor(index / 3) * 90, width: 86, height: 86 };
    const made = pictureButton('', place, () => view.sendMessage(code));
    const face = emojiFace(72);
    face.emoji = index;
    made.node.add(face);
    return made;
  });
  const panels = [new Node({}, ...phrases), new Node({ active: false }, ...faces)];
  view.history = make(ScrollView, { x: 220, y: 20, width: 500, height: 400 });
  view.makeLine = bubble;
  view.editBox = textField({
    x: 150,
    y: -226,
    width: 420,
    placeholder: 'Enter chat message.',
    maxLength: 70,
  });
  view.editBox.onChange = () => view.onEditBoxTextChange();
  view.popupBg = frame(
    { y: (screen.height - 540) / 2, width: WIDTH, height: 540 },
    tabs(['Phrases', 'Emoji'], { x: -250, y: 238, width: 300 }, (chosen) =>
      panels.forEach((panel, index) => (panel.active = index === chosen)),
    ),
    ...panels,
    view.history,
    view.editBox,
    (view.lblCount = text('', 'small', { x: 340, y: -196 })),
    button('blue', 'Send', { x: 430, y: -226, width: 110 }, () => view.sendMessage(view.editBox.string)),
  );
  view.popupBgWidget = Object.assign(view.popupBg.addComponent(Align), { top: 0 });
  return [(view.blackBg = dimmer()), view.popupBg];
});
