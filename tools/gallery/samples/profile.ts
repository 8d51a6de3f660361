import { ProfileInfo } from '#social/profile/ProfileInfo';
import type { Sample, Samples } from '../sample';

const player: Sample['player'] = ({ trProfile }) =>
  Object.assign(trProfile, {
    strTRName: 'Robin',
    strIconID: '1',
    nLevel: 18,
    curExp: 230,
    nextExp: 360,
    vip: 3,
    nGems: 365,
    handsNum: 1284,
    handsWin: 702,
    ginNum: 310,
    knockNum: 392,
    undercutNum: 58,
    maxWin: 250_000,
    giftReceived: 41,
    collectionCompleted: 6,
    createDate: 1_614_900_000,
    editNameCost: 50,
  });

export default {
  'MYSELF_PLAYER_INFO (info)': { player },
  'MYSELF_PLAYER_INFO (another name)': {
    player,
    afterOpening: (view) => view.node.getComponentsBelow(ProfileInfo)[0]!.onChangeNameBtnClk(),
  },
  'MYSELF_PLAYER_INFO (longest name)': {
    player: ({ trProfile }) => (trProfile.strTRName = 'Maximiliana von Hohenfels-Bran'),
  },
} satisfies Samples;
