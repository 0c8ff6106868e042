/*
 * Describes, as plain data, the branch settings that are typed in: the Spanish label and hint, the
 * kind of input and the section of each. Nothing here parses or saves a value. `as const
 * satisfies` checks the entries against `ValueField` yet keeps their literal types, so a misspelt
 * key fails to compile while the keys stay a narrow union.
 */
import { DEFAULT_TIP_PERCENTS } from './defaultTipPercents';
import type { BranchSettings } from './types';

type ValueField = {
  /**
   * Tied to `BranchSettings`: a setting renamed there breaks the build here until its entry
   * follows.
   */
  key: keyof BranchSettings;
  label: string;
  hint: string;
  /**
   * Amounts in CLP are `int`, as the peso has no cents in use; the percentage threshold is a
   * `decimal`, and a `percent-list` holds several percentages with commas between them.
   */
  kind: 'int' | 'decimal' | 'percent-list' | 'text';
  /** The section that shows it. */
  group: string;
};

/** The settings that are typed. One that is not set is stored as null. */
export const VALUE_FIELDS = [
  {
    key: 'largeDiscountAmountThreshold',
    label: 'Descuento grande — monto (CLP)',
    hint: 'Desde este monto, el descuento cuenta como grande',
    kind: 'int',
    group: 'Umbrales',
  },
  {
    key: 'largeDiscountPercentThreshold',
    label: 'Descuento grande — porcentaje',
    hint: 'Desde este % del total, el descuento cuenta como grande',
    kind: 'decimal',
    group: 'Umbrales',
  },
  {
    key: 'minOnlineOrderAmount',
    label: 'Mínimo de pedido online (CLP)',
    hint: 'Por debajo de este total, el cliente no puede confirmar',
    kind: 'int',
    group: 'Umbrales',
  },
  {
    key: 'posCompleteApprovalThreshold',
    label: 'Completar pago requiere gerente desde (CLP)',
    hint: 'Vacío = ningún cobro pide autorización: el cajero completa el pago solo. OJO: un 0 lo pide en TODOS los cobros.',
    kind: 'int',
    group: 'Umbrales',
  },
  {
    key: 'tipsSuggestedPercents',
    label: 'Porcentajes sugeridos',
    hint: `Separados por coma (ej. 10, 15, 20). Vacío = se sugiere ${DEFAULT_TIP_PERCENTS.join('%, ')}%.`,
    kind: 'percent-list',
    group: 'Propinas',
  },
  {
    key: 'giftCardMinIssuanceAmount',
    label: 'Gift card — monto mínimo (CLP)',
    hint: 'Vacío = sin mínimo',
    kind: 'int',
    group: 'Gift cards',
  },
  {
    key: 'giftCardMaxIssuanceAmount',
    label: 'Gift card — monto máximo (CLP)',
    hint: 'Vacío = sin máximo',
    kind: 'int',
    group: 'Gift cards',
  },
  {
    key: 'notifyEmail',
    label: 'Correo del gerente',
    hint: 'A dónde llegan los avisos de arriba',
    kind: 'text',
    group: 'A dónde avisar',
  },
] as const satisfies readonly ValueField[];
