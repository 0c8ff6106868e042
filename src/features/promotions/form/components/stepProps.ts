/*
 * Limits a step to reading values and reporting edits.
 */
import type { PromotionForm } from '../usePromotionForm';

export type StepProps = Pick<PromotionForm, 'fields' | 'change'>;
