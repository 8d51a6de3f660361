import { call, moveTo, runAction, scaleTo, stopActions } from '#engine/actions';
import { backOut, quadOut } from '#engine/easing';
import type { Button } from '#engine/button';
import type { Node } from '#engine/node';
import type { List } from '#framework/widgets/List';
import { BaseComponent } from '#framework/ui/RootComponent';
import type { Seat } from '#game/table/seats/Seat';
import { ITarvel } from '#network/ITarvel';
import type { ChatRecord, RezUrideChatItem } from './RezUrideChatItem';

/** Speed at which the chat history slides down and up, in units per second. */
const SLIDE_SPEED = 1000;

/**
 * The chat at the table. The last two messages are shown beside the opponent. The full history is on a panel that
 * slides down from the top of the screen.
 */
export class TableChat extends BaseComponent {
  static override readonly className: string = 'TableChat';

  declare seats: { getSeatWithUserId(userId: string): Seat | null };
  /** The last two messages. The newer one is below. */
  chatItem1!: RezUrideChatItem;
  chatItem2!: RezUrideChatItem;
  lastMessages!: Node;
  /** Opens the chat history when the player taps the last messages. */
  historyButton!: Button;
  panelChatListPanel!: Node;
  panelChatListView!: List<ChatRecord>;
  /** Arrow that shows which way the history will slide next. */
  arrow!: Node;
  /** y positions of `panelChatListPanel`, set by the layout. */
  closedY = 0;
  openY = 0;

  chatHistoryList: readonly ChatRecord[] = [];
  chatHistoryShowing = false;

  override initComplete() {
    const { uiMng } = this.gameCore;
    uiMng.addListener('PublicMessage', this, this.onMessageReceive);
    uiMng.addListener('sendmessage', this, (message) => {
      if (!message.cmd) this.onMessageReceive(message);
    });
    this.showChatContent();
  }

  /**
   * Adds a message to the chat. The room has already received the message, but has no line for it if the player has
   * blocked the author.
   */
  onMessageReceive(message: { readonly id: string | number }) {
    const user = this.seats.getSeatWithUserId(String(message.id))?.trUser;
    const chatLine = ITarvel.getCurRoom()?.msgHistory.getChatLine(message);
    if (!user || !chatLine) return;
    const isMine = user.userId === ITarvel.getCurPlayer()?.userId;
    this.#addMessage({ name: isMine ? 'Me' : user.strTRName, isMine, msg: chatLine.msg });
    if (!isMine) this.gameCore.gameMng.playAudioEffect('chat');
  }

  #addMessage(message: ChatRecord) {
    this.chatHistoryList = [...this.chatHistoryList, message];
    this.#showLastMessages();
    this.refreshChatHistory();
    if (this.chatHistoryList.length > 1) return;
    this.panelChatListPanel.active = this.historyButton.node.active = true;
    ITarvel.onMsgReceived('setChatVisible', { i: true });
  }

  /** Shows the last two messages. If the newest message is wrapped, it takes up the space of both. */
  #showLastMessages() {
    const previousMessage = this.chatHistoryList.at(-2);
    const newestMessage = this.chatHistoryList.at(-1)!;
    const { chatItem1, chatItem2 } = this;
    let newestItem = chatItem2;
    chatItem2.initChatItem(newestMessage);
    if (chatItem2.isWrapped) {
      chatItem1.hideItem();
    } else if (previousMessage) {
      chatItem1.initChatItem(previousMessage);
    } else {
      chatItem1.initChatItem(newestMessage);
      chatItem2.hideItem();
      newestItem = chatItem1;
    }
    chatItem2.node.y = -(chatItem2.isWrapped ? chatItem2.node.height / 2 : 66);
    const { node } = newestItem;
    stopActions(node);
    node.scale = 0.6;
    runAction(node, scaleTo(0.2, 1, 1, backOut));
  }

  refreshChatHistory() {
    this.panelChatListView.data = this.chatHistoryList;
    this.panelChatListView.scrollToBottom(0.2);
  }

  /** Opens or closes the chat history. A tap during the animation reverses its direction. */
  onChatHistoryBtnClk() {
    const { panelChatListPanel: panel } = this;
    this.chatHistoryShowing = !this.chatHistoryShowing;
    this.lastMessages.active = false;
    this.panelChatListView.node.active = true;
    const targetY = this.chatHistoryShowing ? this.openY : this.closedY;
    stopActions(panel);
    runAction(
      panel,
      moveTo(Math.abs(panel.y - targetY) / SLIDE_SPEED, panel.x, targetY, quadOut),
      call(() => this.showChatContent()),
    );
  }

  showChatContent() {
    this.lastMessages.active = !this.chatHistoryShowing;
    this.panelChatListView.node.active = this.chatHistoryShowing;
    this.arrow.angle = this.chatHistoryShowing ? -90 : 90;
  }
}
