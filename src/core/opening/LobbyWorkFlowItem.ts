/** An entry in the lobby's queue, such as a popup that opens automatically. */
export abstract class LobbyWorkFlowItem {
  /** While this is true, the entry and all entries behind it wait. */
  isPause = false;
  /** Delay in seconds before the entry starts, once it is first in the queue. */
  startDelay = 0;
  /** Delay in seconds after the entry has finished, before it is the next entry's turn. */
  endDelay = 0;
  flowCompleted = false;

  constructor(
    /** By default, a popup's entry has the name of the popup. */
    public flowName: string,
    public sortOrder: number,
  ) {}

  /** Whether the next entry can start. */
  get canOver() {
    return this.flowCompleted && this.endDelay <= 0;
  }

  /** Called each frame while the entry is first in the queue. */
  update(dt: number) {
    if (this.isPause) return;
    this.startDelay -= dt;
    if (this.startDelay > 0) return;
    if (this.flowCompleted) this.endDelay -= dt;
    else this.tryToStart();
  }

  /** Starts the entry, or waits. Called each frame until the entry has finished. */
  protected abstract tryToStart(): void;
}

export class LobbyWorkFlowHandlerItem extends LobbyWorkFlowItem {
  constructor(
    name: string,
    order: number,
    private readonly run: () => void,
  ) {
    super(name, order);
  }

  protected override tryToStart() {
    this.flowCompleted = true;
    this.run();
  }
}
