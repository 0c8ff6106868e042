/*
 * Turns one category into a picker row with its picture, name and number of products. The icon
 * goes before the image, and a nested row gets a smaller picture, 38 instead of 44.
 */
import { ProductMonogram, productColor } from '@/ui';
import { PickerRow } from '@/ui/select/PickerRow';
import type { Category } from '../types';

type CategoryRowProps = {
  category: Category;
  isSelected: boolean;
  isNested?: boolean;
  onPress: () => void;
};

export function CategoryRow({ category, isNested = false, ...row }: CategoryRowProps) {
  const { name, color, iconUrl, imageUrl, productCount } = category;
  // 1 gives '1 producto', while 0 gives '0 productos'.
  const count = `${productCount} ${productCount === 1 ? 'producto' : 'productos'}`;
  return (
    <PickerRow
      {...row}
      isNested={isNested}
      leading={
        <ProductMonogram
          name={name}
          uri={iconUrl || imageUrl}
          tint={color}
          size={isNested ? 38 : 44}
        />
      }
      title={name}
      subtitle={count}
      label={`${name}, ${count}`}
      tint={productColor(name, color)}
    />
  );
}
