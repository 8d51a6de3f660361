import { getCollectionBookName, getCollectionFrameWithID } from '#core/collections';
import type { FacebookIcon } from '#core/avatars/FacebookIcon';
import { MailType } from '#data/mail';
import { stopActions } from '#engine/actions';
import type { Label } from '#engine/label';
import type { Picture } from '#engine/picture';
import type { TextButton } from '#framework/pieces/buttons';
import type { Money } from '#framework/pieces/money';
import { BaseComponent } from '#framework/ui/RootComponent';
import type { Countdown } from '#framework/widgets/Countdown';
import { TarvelUser } from '#model/TarvelUser';
import type { MailNotification } from './letters';

const READ_OPACITY = 130;

/** A row of the mailbox that shows one letter. Labels and pictures that its page does not use are null. */
export class RezUrideMessageItem extends BaseComponent {
  static override readonly className: string = 'RezUrideMessageItem';

  /** Whether the letter's button is enabled. */
  canOpen!: (letter: MailNotification) => boolean;
  nameLabel!: Label;
  button!: TextButton;
  headIcon: FacebookIcon | null = null;
  titleLabel: Label | null = null;
  countdown: Countdown | null = null;
  coins: Money | null = null;
  diamonds: Money | null = null;
  card: Picture | null = null;
  envelope: Picture | null = null;
  declare letter: MailNotification;

  show(letter: MailNotification) {
    const { type, title, amount, end } = letter;
    this.letter = letter;
    // The row may still be moving up after another letter was removed.
    stopActions(this.node);
    if (this.headIcon) this.#showSender(this.headIcon);
    else this.nameLabel.string = title;
    if (this.countdown) this.countdown.end = end;
    if (this.card) this.#showCard(this.card, amount ?? 0);
    for (const [money, types] of [
      [this.coins, [MailType.COINS, MailType.FRIEND_COINS]],
      [this.diamonds, [MailType.DIAMONDS]],
    ] as const) {
      if (!money) continue;
      money.node.active = types.some((moneyType) => moneyType === type);
      money.amount = amount ?? 0;
    }
    this.button.interactable = this.canOpen(letter);
    if (this.envelope) this.#showReadState(this.envelope);
  }

  #showSender(headIcon: FacebookIcon) {
    const { title: name, message: icon, facebookid: facebookID } = this.letter;
    const sender = new TarvelUser();
    sender.initWithUserinfoData({ name, icon, facebookID });
    headIcon.initWithTarvelUser(sender);
    this.nameLabel.string = sender.strTRName;
  }

  /** Shows the picture of an album card. A book's pictures are loaded when one of them is needed. */
  #showCard(card: Picture, cardId: number) {
    card.frame = getCollectionFrameWithID(cardId);
    if (this.titleLabel && this.letter.type === MailType.FRIEND_CARD)
      this.titleLabel.string = `Send you the ${getCollectionBookName(cardId)}`;
  }

  /**
   * Fades the envelope of a read letter, and updates the button. Notices can be opened again, but other letters cannot.
   */
  #showReadState(envelope: Picture) {
    const { type, isread } = this.letter;
    const isNotice = type === MailType.NOTICE;
    envelope.node.opacity = isread ? READ_OPACITY : 255;
    this.button.label.string = isNotice ? 'VIEW' : 'CLAIM';
    this.button.node.active = isNotice || !isread;
  }
}
