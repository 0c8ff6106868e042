/**
 * Sorts a step by its zero-based position against the current one.
 */
export type StepStatus = 'done' | 'current' | 'pending';

export function stepIndicatorStatus(index: number, currentIndex: number): StepStatus {
  if (index < currentIndex) return 'done';
  return index === currentIndex ? 'current' : 'pending';
}
