import { wholePesosText } from '@/core/money/wholePesosText';
import { resolveSellFields, typeHasDirectPrice } from '@/domain/catalog/products/sellModes';
import type {
  MeasureUnit,
  Product,
  ProductInput,
  ProductType,
  ProductVariant,
  SellBy,
} from '@/domain/catalog/products/types';

/** A product as it stands in its form. Amounts are bare digits. */
export type ProductFields = {
  name: string;
  description: string;
  categoryId: string | null;
  /** Null until it was chosen. */
  productType: ProductType | null;
  /** Null until it was chosen. */
  sellMode: SellBy | null;
  measureUnit: MeasureUnit;
  price: string;
  salesChannel: Product['salesChannel'];
  isActive: boolean;
  taxRateId: string | null;
  ageRestriction: string;
  depositAmount: string;
  requiresConfirmation: boolean;
};

export const NEW_PRODUCT: ProductFields = {
  name: '',
  description: '',
  categoryId: null,
  productType: null,
  sellMode: null,
  measureUnit: 'kg',
  price: '',
  salesChannel: 'BOTH',
  isActive: true,
  taxRateId: null,
  ageRestriction: '',
  depositAmount: '',
  requiresConfirmation: false,
};

/** `first` is the variant that a plain product has its price on. */
export const storedFields = (product: Product, first?: ProductVariant): ProductFields => ({
  name: product.name,
  description: product.description ?? '',
  categoryId: product.categoryId,
  productType: product.productType,
  sellMode: first?.sellBy ?? 'UNIT',
  measureUnit: first?.measureUnit || 'kg',
  price: wholePesosText(first?.price),
  salesChannel: product.salesChannel,
  isActive: product.isActive,
  taxRateId: product.taxRateId,
  ageRestriction: String(product.ageRestriction ?? ''),
  depositAmount: wholePesosText(product.depositAmount),
  requiresConfirmation: product.requiresConfirmation,
});

/** "1500.00" is 1500 pesos: its digits alone would be a hundred times as many. */
export const typedNumber = (text: string) => Number(text.replace(/\D/g, ''));

const numberOrNone = (text: string) => (text === '' ? null : typedNumber(text));

const productInput = (fields: ProductFields): Required<ProductInput> => ({
  name: fields.name.trim(),
  description: fields.description.trim() || null,
  categoryId: fields.categoryId,
  productType: fields.productType ?? 'SIMPLE',
  salesChannel: fields.salesChannel,
  isActive: fields.isActive,
  taxRateId: fields.taxRateId,
  // An age of 0 restricts nobody, and the till would ask for it.
  ageRestriction: typedNumber(fields.ageRestriction) || null,
  depositAmount: numberOrNone(fields.depositAmount),
  requiresConfirmation: fields.requiresConfirmation,
});

const keep = (input: ProductInput, test: (name: string, value: unknown) => boolean) =>
  Object.fromEntries(Object.entries(input).filter(([name, value]) => test(name, value)));

/** A new product leaves out what is empty. */
export function newProduct(fields: ProductFields) {
  const input = productInput(fields);
  return {
    ...keep(input, (_name, value) => value !== null),
    name: input.name,
    ...(hasDirectPrice(fields) && { price: typedNumber(fields.price), ...sellFields(fields) }),
    // The combo's own page changes it afterwards.
    ...(fields.productType === 'BUNDLE' && fields.price && { price: typedNumber(fields.price) }),
  };
}

/** Only what differs, so that nobody else's change is undone: the form may be older than it. */
export const changedProduct = (
  fields: ProductFields,
  changes: Partial<ProductFields>,
): Partial<ProductInput> => keep(productInput(fields), (name) => name in changes);

/** What the first variant has to be told. Null when nothing of it was changed. */
export function changedPrice(fields: ProductFields, changes: Partial<ProductFields>) {
  const isNewPrice = 'price' in changes;
  const isNewMode =
    'sellMode' in changes || (fields.sellMode === 'WEIGHT' && 'measureUnit' in changes);
  if (!hasDirectPrice(fields) || !(isNewPrice || isNewMode)) return null;
  return { ...(isNewPrice && { price: fields.price || '0' }), ...sellFields(fields) };
}

export const hasDirectPrice = ({ productType }: ProductFields) =>
  productType !== null && typeHasDirectPrice(productType);

const sellFields = ({ sellMode, measureUnit }: ProductFields) =>
  resolveSellFields(sellMode ?? 'UNIT', measureUnit);
