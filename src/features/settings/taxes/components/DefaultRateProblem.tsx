/*
 * Turns the verdict of taxHealth into a danger callout, or into nothing when a default rate is in
 * force. The button hands its target to onOpen: 'new' when no rate is marked as default, or the
 * marked rate itself when it is switched off.
 */
import type { TaxRate } from '@/domain/branches/tax-rates/taxRate';
import { Callout } from '@/ui';
import type { TaxHealth } from '../taxRateRules';

type DefaultRateProblemProps = {
  health: TaxHealth;
  /** Missing for people who may not edit. */
  onOpen?: (sheet: TaxRate | 'new') => void;
};

/** Warns while products without a rate of their own are sold without IVA. */
export function DefaultRateProblem({ health, onOpen }: DefaultRateProblemProps) {
  // Level and rate are taken out together, so checking level also narrows rate for the compiler.
  const { level, rate } = health;
  if (level === 'ok') return null;
  if (level === 'missing') {
    return (
      <Callout
        variant="danger"
        title="No hay IVA por defecto"
        description="Los productos que no tengan una tasa propia se están vendiendo sin IVA (0%). Marcá una tasa como predeterminada."
        action={onOpen && { label: 'Crear tasa', onPress: () => onOpen('new') }}
      />
    );
  }
  // Just 'inactive' is left here, so rate is defined and can be named.
  return (
    <Callout
      variant="danger"
      title="La tasa por defecto está desactivada"
      description={`«${rate.name}» está marcada como predeterminada pero inactiva, así que el POS la ignora y cobra 0% a los productos sin tasa propia. Activala o marcá otra.`}
      action={onOpen && { label: `Revisar «${rate.name}»`, onPress: () => onOpen(rate) }}
    />
  );
}
