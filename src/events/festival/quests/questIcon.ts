import type { XmasProfile } from '#model/events/XmasProfile';

/** Returns the picture of the quests' buttons in the lobby and at the table. */
export const questIcon = ({ isFlower }: XmasProfile) => (isFlower ? 'event/flowers' : 'event/christmas');
