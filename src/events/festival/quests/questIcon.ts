import type { XmasProfile } from '#model/events/XmasProfile';

/** Returns the icon for the quest buttons in the lobby and at the table. */
export const getQuestIcon = ({ isFlower }: XmasProfile) => (isFlower ? 'event/flowers' : 'event/christmas');
