/*
 * Edits which products a menu has: the current ones with a remove button each, and below them a
 * search that adds more from the catalogue. One hook holds both searches, the filtered lists and
 * the writes, and its whole result is spread into the smaller components. The menu's entries come
 * in as a prop, so an addition or a removal shows once the parent passes a new list. Long menus
 * also get a search of their own.
 */
import Plus from 'lucide-react-native/icons/plus';
import UtensilsCrossed from 'lucide-react-native/icons/utensils-crossed';
import { Fragment, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { formatQuantity } from '@/core/text/quantity';
import type { Menu } from '@/domain/catalog/menus/types';
import type { Product } from '@/domain/catalog/products/types';
import {
  Button,
  Callout,
  FormSection,
  ListSearchField,
  ProductMonogram,
  RemoveButton,
  RowSeparator,
  Text,
  TextField,
  tabularNums,
} from '@/ui';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { UnlistedNote } from '@/ui/list/UnlistedNote';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, space } from '@/ui/tokens';
import { useMenuProducts } from './useMenuProducts';

/** The rest is found by typing. */
const SHOWN = 12;

/**
 * Derived from the hook, so a field renamed or removed there breaks the components that use it at
 * compile time.
 */
type Section = ReturnType<typeof useMenuProducts>;

type MenuProductSectionProps = { menuId: string; products: Menu['products'] };

export function MenuProductSection({ menuId, products }: MenuProductSectionProps) {
  const section = useMenuProducts(menuId, products);
  // A catalogue error replaces only the part that adds. The menu's own entries stay listed and can
  // still be removed.
  const { productById, removeProduct, catalogError } = section;
  return (
    <FormSection icon={UtensilsCrossed} title="Productos del menú">
      {section.isLong ? <ListSearch {...section} /> : null}
      {products.length === 0 ? (
        <Text variant="caption" tone="muted">
          Todavía no agregaste productos. Buscá abajo para incluirlos en el menú.
        </Text>
      ) : (
        <SettlingRows order={`${products.length} ${section.listSearch === ''}`}>
          {section.listed.map(({ id, productId }, index) => {
            // An entry whose product isn't found still gets a line, named "Producto". It can be
            // removed all the same, since `removeProduct` takes the entry's `id` and not its
            // `productId`.
            const product = productById(productId);
            return (
              <Fragment key={id}>
                {index > 0 ? <RowSeparator inset={0} /> : null}
                <ProductLine product={product} pictureSize={34}>
                  <RemoveButton
                    label={`Quitar ${product?.name ?? 'Producto'} del menú`}
                    disabled={section.isRemoving}
                    onPress={() => removeProduct(id)}
                  />
                </ProductLine>
              </Fragment>
            );
          })}
        </SettlingRows>
      )}
      {catalogError ? (
        <>
          <Callout variant="danger" {...catalogError} />
          <Button title="Reintentar" variant="secondary" onPress={section.retryCatalog} />
        </>
      ) : (
        <Candidates {...section} taken={products.length} />
      )}
    </FormSection>
  );
}

/**
 * With 45 entries and nothing searched, the hook lists the last 30, `unlisted` is 15 and the note
 * says that there are 15 more. A search that leaves between 1 and 30 matches shows no note at all.
 */
function ListSearch({ listSearch, setListSearch, listed, unlisted }: Section) {
  return (
    <>
      <ListSearchField label="Buscar en este menú" text={listSearch} onChange={setListSearch} />
      {unlisted > 0 || listed.length === 0 ? (
        <Text variant="caption" tone="muted">
          {unlisted > 0
            ? `Hay ${formatQuantity(unlisted)} más: buscalos por nombre.`
            : 'Ningún producto de este menú coincide.'}
        </Text>
      ) : null}
    </>
  );
}

/**
 * `taken` is the number of products in the menu. It goes into `order` beside whether the search is
 * empty, so the string changes when an addition arrives or the first letter is typed, but not with
 * each further letter.
 */
function Candidates({
  taken,
  search,
  setSearch,
  candidates,
  isLoading,
  isAdding,
  truncated,
  addProduct,
}: Section & { taken: number }) {
  // Of 20 candidates 12 are drawn and `UnlistedNote` gets 8; the count isn't clamped, so 5
  // candidates give -7. The empty text waits for `isLoading` to end, because before the catalogue
  // arrives there are no candidates either, and it would claim that all products are already in
  // the menu.
  return (
    <>
      <TextField
        label="Agregar producto"
        placeholder={isLoading ? 'Cargando catálogo…' : 'Buscar por nombre…'}
        autoCapitalize="none"
        autoCorrect={false}
        value={search}
        onChangeText={setSearch}
      />
      <SettlingRows
        // Adding one also ends the search.
        order={`${taken} ${search === ''}`}
      >
        {candidates.slice(0, SHOWN).map((product) => (
          <Pressable
            key={product.id}
            role="button"
            aria-label={`Agregar ${product.name} al menú`}
            aria-disabled={isAdding}
            disabled={isAdding}
            onPress={() => addProduct(product.id)}
            // Further taps are lost meanwhile.
            style={({ pressed }) => (isAdding ? styles.waiting : pressed && styles.pressed)}
          >
            <ProductLine product={product} pictureSize={30}>
              <Plus size={18} color={colors.textMuted} />
            </ProductLine>
          </Pressable>
        ))}
      </SettlingRows>
      <UnlistedNote count={candidates.length - SHOWN} />
      {!isLoading && candidates.length === 0 ? (
        <Text variant="caption" tone="muted">
          {search.trim()
            ? 'Ningún producto coincide.'
            : 'Todos los productos del catálogo ya están en este menú.'}
        </Text>
      ) : null}
      {truncated ? (
        <Text variant="caption" tone="muted">
          El catálogo es muy grande y no se cargó completo; buscá por nombre.
        </Text>
      ) : null}
    </>
  );
}

type ProductLineProps = {
  /** Missing while the catalogue loads, and for one that it no longer lists. */
  product?: Product;
  pictureSize: number;
  /**
   * The control at the end of the line: a remove button for an entry, a plus icon for a candidate,
   * where the whole line is the button.
   */
  children: ReactNode;
};

/**
 * `== null` covers a missing product as well as a price that is null or undefined, and no price is
 * drawn then. A price of 0 passes the test and is formatted like any other.
 */
const ProductLine = ({ product, pictureSize, children }: ProductLineProps) => (
  <View style={styles.line}>
    <ProductMonogram
      name={product?.name ?? 'Producto'}
      uri={product?.imageUrl}
      size={pictureSize}
    />
    <Text numberOfLines={2} style={styles.name}>
      {product?.name ?? 'Producto'}
    </Text>
    {product?.defaultPrice == null ? null : (
      <Text tone="muted" style={tabularNums}>
        {formatCLP(product.defaultPrice)}
      </Text>
    )}
    {children}
  </View>
);

/**
 * The name takes the free width and may shrink below its content, so a long one wraps to its two
 * lines and leaves room for the price and the control. `waiting` dims the candidates while an
 * addition runs.
 */
const styles = StyleSheet.create({
  line: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: space.md },
  name: { flex: 1, minWidth: 0 },
  pressed: { opacity: 0.7 },
  waiting: { opacity: 0.4 },
});
