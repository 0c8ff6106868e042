import { useState } from 'react';
import { OpenPriceField } from '../OpenPriceField';
import type { TypedAmount } from '../useTypedAmount';
import { WeightField } from '../WeightField';

type TypedAmountFieldProps = {
  typed: TypedAmount;
  onChangeText: (text: string) => void;
  onSubmitEditing: () => void;
};

/** Nothing for what is sold by unit. */
export function TypedAmountField({ typed, ...on }: TypedAmountFieldProps) {
  const { sellBy, price, measureUnit, text } = typed;
  // Whoever changes the size or the options of a line has typed it before.
  const [wasEmpty] = useState(text === '');
  const field = { value: text, autoFocus: wasEmpty, ...on };
  if (sellBy === 'WEIGHT')
    return <WeightField price={price} measureUnit={measureUnit} {...field} />;
  return sellBy === 'OPEN' ? <OpenPriceField {...field} /> : null;
}
