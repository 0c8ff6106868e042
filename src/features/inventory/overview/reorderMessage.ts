/** "2 ingredientes piden reposición" */
export function reorderMessage(belowReorder: number): string {
  if (belowReorder <= 0) return 'Todo por encima del mínimo';
  const subject = belowReorder === 1 ? 'ingrediente pide' : 'ingredientes piden';
  return `${belowReorder} ${subject} reposición`;
}
