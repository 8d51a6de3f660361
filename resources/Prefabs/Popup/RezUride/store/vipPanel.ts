import { UIInfo } from '#data/UIInfo';
import { hasPrefab } from '#engine/prefabFiles';
import { pictureButton } from '#framework/pieces/buttons';
import { layoutRow } from '#framework/pieces/layoutRow';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { StoreVip } from '#store/StoreVip';

/**
 * Creates the VIP panel, which looks like the balances beside it. It has room for two lines of text, even on phones.
 */
export function vipPanel(): StoreVip {
  const hasBenefits = hasPrefab(UIInfo.GIN_RUMMY_VIP_BENEFITS_VIEW.res ?? '');
  const label = text('', 'label', { align: 'left' });
  const { size } = label.style;
  label.style = { ...label.style, lineHeight: size };
  const pill = pictureButton(
    'kit/pill',
    { width: 190, height: Math.max(38, 2 * size + 6) },
    hasBenefits ? () => panel.onVIPBtnClk() : undefined,
  );
  const panel = pill.node.addComponent(StoreVip);
  panel.badge = picture('vip-small/0', { width: 44, height: 44 });
  panel.bonusLabel = label;
  pill.node.add(layoutRow({ gap: 8 }, panel.badge, panel.bonusLabel));
  return panel;
}
