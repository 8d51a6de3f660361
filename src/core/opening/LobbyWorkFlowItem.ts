/** An entry in the lobby's queue, such as a popup that opens automatically. */
export abstract class LobbyWorkFlowItem {
  /** While this is true, the entry and all entries behind it wait. */
  isPause = false;
  /** Delay in seconds between the entry's turn and its start. */
  startDelay = 0;
  /** Delay in seconds between the end of the entry and the next one's turn. */
  endDelay = 0;
  flowCompleted = false;

  constructor(
    /** Name of the entry. The default for popups is the name of the popup. */
    public flowName: string,
    public sortOrder: number,
  ) {}

  /** Whether the next entry can have its turn. */
  get canOver() {
    return this.flowCompleted && this.endDelay <= 0;
  }

  /** Called in each frame while the entry is the first in the queue. */
  update(dt: number) {
    if (this.isPause) return;
    this.startDelay -= dt;
    if (this.startDelay > 0) return;
    if (this.flowCompleted) this.endDelay -= dt;
    else this.work();
  }

  /** Starts the entry, or waits. Called in each frame until the entry has finished. */
  protected abstract work(): void;
}

export class LobbyWorkFlowHandlerItem extends LobbyWorkFlowItem {
  constructor(
    name: string,
    order: number,
    private readonly run: () => void,
  ) {
    super(name, order);
  }

  protected override work() {
    this.flowCompleted = true;
    this.run();
  }
}
