import { GIN_ROOM_TYPE } from '#data/VornixConfig';
import type { RezUrideChat } from '#social/chat/RezUrideChat';
import type { Samples } from '../sample';

export default {
  GIN_RUMMY_CHAT: {},
  'GIN_RUMMY_CHAT (private table)': {
    player: ({ gameCore }) => void (gameCore!.gameMng.roomType = GIN_ROOM_TYPE.PRIVATE),
    act(view: RezUrideChat) {
      view.editBox.string = 'Nice to see you again!';
      view.onEditBoxTextChange();
    },
  },
} satisfies Samples;
