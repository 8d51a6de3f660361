export const DAY = 86_400;

/** What is left of an item that runs out. */
export function getTimeString(seconds: number): string {
  const hours = Math.floor(seconds / 3600);
  const minutes = Math.floor(seconds / 60) % 60;
  if (seconds > DAY) return `${Math.floor(seconds / DAY)}D ${String(hours % 24).padStart(2, '0')}h`;
  return hours >= 1 ? `${hours}h ${minutes}min` : `${minutes}min`;
}
