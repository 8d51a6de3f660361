import { defineHandlers, type ServerFeature, type RequestContext } from './ServerFeature';

const seatOf = ({ tables, user }: RequestContext) => tables.getSeat(user);

/** Passes a player's moves to the table where they sit. The table sends the results to both players. */
export const table: ServerFeature = {
  handlers: defineHandlers({
    ready(context) {
      seatOf(context).confirmReady();
    },
    ginpass(context, { group }) {
      seatOf(context).pass(group);
    },
    rummydraw(context, { i: fromStock }) {
      seatOf(context).draw(fromStock);
    },
    /** The client reports that its request for a card came too late. The table has noticed this itself. */
    norummydraw() {},
    rummydrop(context) {
      seatOf(context).drop();
    },
    rummydiscard(context, { card, groups }) {
      seatOf(context).discard(card, groups?.group ?? {});
    },
    rummytowin(context, { card, group }) {
      seatOf(context).knock(card, group);
    },
    rummydeclarewin(context) {
      seatOf(context).declareWin();
    },
    rummydeclare(context, { group }) {
      seatOf(context).declare(group);
    },
    rummydeclaretemp(context, { group }) {
      seatOf(context).reportGroups(group);
    },
    rummyjis(context) {
      seatOf(context).sendState();
    },
  }),
};
