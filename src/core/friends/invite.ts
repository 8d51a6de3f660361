import { ITarvel } from '#network/ITarvel';
import { IFBAnalytics } from '#platform/analytics/IFBAnalytics';
import { IFacebook } from '#platform/social/IFacebook';

const { INVITE_BTN_CLICK, SEND_INVITE } = IFBAnalytics.keys;

/** Whom the network says the player has chosen: a list, or the JSON text of a record with one. */
function countInvited(answer: unknown): number {
  try {
    const chosen = typeof answer === 'string' ? (JSON.parse(answer) as { to?: unknown } | null)?.to : answer;
    return Array.isArray(chosen) ? chosen.length : 0;
  } catch {
    return 0; // He has closed the dialog.
  }
}

/** The network's own dialog, in which the player chooses whom to invite. */
export function openInviteFriends() {
  IFacebook.invite('', 'Welcome to Rummy', (answer) => {
    const count = countInvited(answer);
    if (!count) return;
    ITarvel.sendMsg('dotask', { type: 'fbInvite', count: 1 });
    IFBAnalytics.logCountEvent(SEND_INVITE, count);
  });
  IFBAnalytics.logInviteEvent(INVITE_BTN_CLICK);
}
