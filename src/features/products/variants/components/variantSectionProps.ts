/*
 * Shared by the form sections: they read fields and report edits as partial patches.
 */
import type { VariantFields } from '../useVariantForm';

export type VariantSectionProps = {
  fields: VariantFields;
  change: (changes: Partial<VariantFields>) => void;
};
