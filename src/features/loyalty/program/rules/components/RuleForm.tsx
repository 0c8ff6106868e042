/*
 * Adds a rule or edits the one it is given. The texts start from ruleFields and live in
 * useRecordSheet, and readRule turns them into what is sent or into a message. The scope decides
 * which picker is drawn, the type whether there is a multiplier. Texts of a field that is hidden
 * again stay in the form, and readRule leaves them out.
 */
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { loyaltyRuleWrites } from '@/domain/guests/loyalty/loyaltyQueries';
import type { LoyaltyRule } from '@/domain/guests/loyalty/types';
import { Select } from '@/ui';
import { NumberField } from '../../NumberField';
import { PartFormActions } from '../../parts/PartFormActions';
import { readRule, ruleFields } from '../ruleInput';
import { CategoryPicker } from './CategoryPicker';
import { ProductPicker } from './ProductPicker';

/**
 * Typed by the rule's own union, so a value that ruleType doesn't have won't compile.
 */
const RULE_TYPES: readonly { value: LoyaltyRule['ruleType']; label: string }[] = [
  { value: 'EXCLUSION', label: 'Exclusión' },
  { value: 'EARN_MULTIPLIER', label: 'Multiplicador' },
];

const SCOPES = [
  { value: 'PRODUCT', label: 'Producto' },
  { value: 'CATEGORY', label: 'Categoría' },
  { value: 'ALL', label: 'Todo' },
] as const;

/**
 * A change to one of these takes all three along: a new productId goes with its scope, while a new
 * multiplier goes alone.
 */
const TARGET = ['scope', 'productId', 'categoryId'];

type RuleFormProps = {
  /** Missing for a new one. */
  rule?: LoyaltyRule;
  onClose: () => void;
};

export function RuleForm({ rule, onClose }: RuleFormProps) {
  // What is left in form, with failure, isPending and submit, goes on to PartFormActions.
  const { fields, change, ...form } = useRecordSheet({
    record: rule,
    writes: loyaltyRuleWrites,
    fields: ruleFields(rule),
    read: readRule,
    // A scope and its target belong together.
    alongWith: (changes, { scope, productId, categoryId }) =>
      TARGET.some((name) => name in changes)
        ? { ...changes, scope, productId, categoryId }
        : changes,
    onClose,
    texts: { created: 'Regla agregada', changed: 'Regla actualizada' },
  });
  // Both selects here fall back to a default when they report no choice, so type and scope are
  // never empty.
  return (
    <>
      <Select
        label="Tipo"
        options={RULE_TYPES}
        // A rule keeps its type.
        disabled={rule !== undefined}
        value={fields.ruleType}
        onChange={(ruleType) => change({ ruleType: ruleType ?? 'EXCLUSION' })}
      />
      <Select
        label="Alcance"
        options={SCOPES}
        value={fields.scope}
        onChange={(scope) => change({ scope: scope ?? 'PRODUCT' })}
      />
      {fields.scope === 'PRODUCT' ? (
        <ProductPicker value={fields.productId} onChange={(productId) => change({ productId })} />
      ) : null}
      {fields.scope === 'CATEGORY' ? (
        <CategoryPicker
          value={fields.categoryId}
          onChange={(categoryId) => change({ categoryId })}
        />
      ) : null}
      {fields.ruleType === 'EARN_MULTIPLIER' ? (
        <NumberField
          label="Multiplicador"
          decimals
          value={fields.multiplier}
          onChange={(multiplier) => change({ multiplier })}
        />
      ) : null}
      <PartFormActions
        addLabel="Agregar regla"
        isEditing={rule !== undefined}
        form={form}
        onCancel={onClose}
      />
    </>
  );
}
