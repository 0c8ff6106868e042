import { useQueryClient } from '@tanstack/react-query';
import UtensilsCrossed from 'lucide-react-native/icons/utensils-crossed';
import { useEffect, useState } from 'react';
import { menuKeys, productKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { formatCLP } from '@/core/money/money';
import { compareByName } from '@/core/text/collation';
import { posBlock } from '@/domain/catalog/availability/posBlock';
import { useStockCheck } from '@/domain/catalog/availability/useStockCheck';
import { resolveMenuFilter } from '@/domain/catalog/menus/menuFilter';
import { useMenus } from '@/domain/catalog/menus/menuQueries';
import { useMenuInForce } from '@/domain/catalog/menus/useMenuInForce';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import type { Product } from '@/domain/catalog/products/types';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import { IconTile, PosBottomSheet, Text, useAppColor } from '@/ui';
import { PickerRow } from '@/ui/select/PickerRow';
import { PickerSheet } from '@/ui/select/PickerSheet';
import { refusedPlace, type SaleGroup } from './saleGroups';
import { lineText } from './saleTexts';

/** Of a thousand products, people look the others up. */
const MOST_SHOWN = 100;

type OtherProductSheetProps = {
  group: SaleGroup;
  onClose: () => void;
  onChoose: (place: number, product: Product) => void;
};

/** What was sold and left the menu before it was sent is booked as something that is on it. */
export function OtherProductSheet({ group, onClose, onChoose }: OtherProductSheetProps) {
  const [sale] = group;
  const { lines } = sale;
  // Of many sales, only the dish that keeps them all is meant.
  const isKnown = lines.length === 1 || group.length > 1;
  const [place, setPlace] = useState(isKnown ? refusedPlace(sale) : null);
  const products = useProductsToBook();
  // What the till knows of them may be as old as the obstacle.
  const client = useQueryClient();
  useEffect(() => refresh(client, productKeys.lists(), menuKeys.all), [client]);
  const { canAddUnits } = useStockCheck();
  const color = useAppColor();
  const tile = <IconTile icon={UtensilsCrossed} tint={color} />;

  if (place === null) {
    return (
      <PosBottomSheet visible onClose={onClose} title="¿Qué se anota como otro producto?">
        <Text tone="muted">{sale.error}</Text>
        {lines.map((line, index) => (
          <PickerRow
            // biome-ignore lint/suspicious/noArrayIndexKey: the lines of a sale stay where they are
            key={index}
            leading={tile}
            title={lineText(line, undefined)}
            subtitle={canAddUnits([], line, line.quantity) ? null : 'Sin stock'}
            tint={color}
            isSelected={false}
            onPress={() => setPlace(index)}
          />
        ))}
      </PosBottomSheet>
    );
  }
  const refusedId = lines[place]?.productId;
  const price = priceToPay(sale);
  return (
    <PickerSheet
      visible
      onClose={onClose}
      title={price === null ? '¿Como qué producto?' : `Costaba ${formatCLP(price)}: ¿como qué?`}
      searchLabel="Buscar producto"
      noneLabel="Sin productos"
      color={color}
      rowsFor={(query) =>
        byPrice(products, price)
          .filter(
            ({ id, name }) => id !== refusedId && name.toLowerCase().includes(query.toLowerCase()),
          )
          .slice(0, MOST_SHOWN)
          .map((product) => (
            <PickerRow
              key={product.id}
              leading={tile}
              title={product.name}
              subtitle={product.defaultPrice && formatCLP(product.defaultPrice)}
              tint={color}
              isSelected={false}
              onPress={() => onChoose(place, product)}
            />
          ))
      }
    />
  );
}

/** Guests who haven't paid yet owe the price of what stands on their bill; null where nobody has to look for it. */
function priceToPay({ unpaid, lines: [line, ...others] }: OfflineSale): number | null {
  return unpaid === undefined || !line || others.length > 0 ? null : unpaid / line.quantity;
}

/** The nearest first. */
function byPrice(products: readonly Product[], price: number | null) {
  const distance = ({ defaultPrice }: Product) =>
    Math.abs(Number(defaultPrice ?? 0) - (price ?? 0));
  return price === null ? products : [...products].sort((a, b) => distance(a) - distance(b));
}

/** What the till sells here and now. A combo would need its parts chosen. */
function useProductsToBook() {
  const { canAddUnits } = useStockCheck();
  const { data } = useAllProducts({ isActive: true });
  const { productIds } = resolveMenuFilter(
    useMenus().data ?? [],
    undefined,
    useMenuInForce().menuId,
  );
  return (data?.items ?? [])
    .filter(
      (product) =>
        product.productType !== 'BUNDLE' &&
        posBlock(product) === null &&
        canAddUnits([], { productId: product.id }) &&
        (productIds?.has(product.id) ?? true),
    )
    .sort(compareByName);
}
