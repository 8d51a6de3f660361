import { defineHandlers, type ServerFeature, type RequestContext } from './ServerFeature';

const getSeat = ({ tables, user }: RequestContext) => tables.getSeat(user);

/** Passes players' moves on to their table, which sends the results to both players. */
export const table: ServerFeature = {
  handlers: defineHandlers({
    ready(context) {
      getSeat(context).confirmReady();
    },
    ginpass(context, { group }) {
      getSeat(context).pass(group);
    },
    rummydraw(context, { i: fromStock }) {
      getSeat(context).draw(fromStock);
    },
    /** Ignores the client's report that its request to draw a card was too late. The table notices this itself. */
    norummydraw() {},
    rummydrop(context) {
      getSeat(context).dropHand();
    },
    rummydiscard(context, { card, groups }) {
      getSeat(context).discard(card, groups?.group ?? {});
    },
    rummytowin(context, { card, group }) {
      getSeat(context).knock(card, group);
    },
    rummydeclarewin(context) {
      getSeat(context).skipKnockPause();
    },
    rummydeclare(context, { group }) {
      getSeat(context).declare(group);
    },
    rummydeclaretemp(context, { group }) {
      getSeat(context).reportGroups(group);
    },
    rummyjis(context) {
      getSeat(context).sendState();
    },
  }),
};
