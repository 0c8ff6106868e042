/*
 * Shows the products as a scrolling list of categories that open and close. Products are grouped
 * by category id on each render, and each section gets its group or an empty list. A tap goes
 * through `toggle`, which changes the open id and notes in a ref which section is opening. That
 * section's next layout report scrolls it to just under the floating top and clears the note.
 */
import { type ReactElement, useRef, useState } from 'react';
import { ScrollView } from 'react-native';
import type { ProductStock } from '@/domain/catalog/availability/variantAvailability';
import type { Category } from '@/domain/catalog/categories/types';
import type { Product } from '@/domain/catalog/products/types';
import { useDockClearance } from '@/ui';
import { dismissMode } from '@/ui/keyboard/dismissMode';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { scrollsDown } from '@/ui/screen/scrollsDown';
import { CategorySection } from './CategorySection';
import { GRID_CONTENT_PAD } from './productGridColumns';

type CategoryAccordionProps = {
  /** In the order that people gave them. */
  categories: readonly Category[];
  products: readonly Product[];
  /** Stands for the products that are still missing. */
  rest: ReactElement | null;
  /** What floats over the top. */
  topInset: number;
  onSelectProduct: (product: Product) => void;
  availability: ReadonlyMap<string, ProductStock>;
};

/** The products by category, one of which is open at a time. */
export function CategoryAccordion({
  categories,
  products,
  rest,
  topInset,
  onSelectProduct,
  availability,
}: CategoryAccordionProps) {
  const [expandedId, setExpandedId] = useState<string | null>(null);
  const scrollView = useRef<ScrollView>(null);
  // A ref and not state, since layout events read it after the render and writing it needs no new
  // one. Null means that no scroll is due, so a section moved by arriving products leaves the
  // scroll position alone.
  const openingId = useRef<string | null>(null);
  const byCategory = groupByCategory(products);
  const dockClearance = useDockClearance();

  function toggle(id: string) {
    // A tap on the open section sets both to null: it closes, and no scroll follows. With 'a'
    // open, a tap on 'b' sets both to 'b', which closes 'a' in the same render.
    openingId.current = id === expandedId ? null : id;
    setExpandedId(openingId.current);
  }

  /** Only its new place will do: the section that was open before may have stood above. */
  function showOpened(id: string, y: number) {
    if (id !== openingId.current) return;
    openingId.current = null;
    // Leaves 8 points between the floating top and the section. With `topInset` 60, a section at y
    // 400 scrolls to 332, while the first one, at y 60, gives 0 rather than -8.
    scrollView.current?.scrollTo({ y: Math.max(y - topInset - 8, 0), animated: true });
  }

  const space = { paddingTop: topInset, paddingBottom: dockClearance };
  return (
    <SettlingRows order={rest === null} style={{ flex: 1 }}>
      <ScrollView
        ref={scrollView}
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode={dismissMode('on-drag')}
        style={[{ flex: 1 }, scrollsDown(space)]}
        contentContainerStyle={[space, { paddingHorizontal: GRID_CONTENT_PAD }]}
      >
        {categories.map((category) => (
          <CategorySection
            key={category.id}
            category={category}
            products={byCategory.get(category.id) ?? []}
            rest={rest}
            isExpanded={category.id === expandedId}
            onToggle={() => toggle(category.id)}
            onPlace={(y) => showOpened(category.id, y)}
            onSelectProduct={onSelectProduct}
            availability={availability}
          />
        ))}
      </ScrollView>
    </SettlingRows>
  );
}

/**
 * Keeps the incoming order within each group. A missing category id and a null one both end up
 * under the null key.
 */
function groupByCategory(products: readonly Product[]) {
  const groups = new Map<string | null, Product[]>();
  for (const product of products) {
    const categoryId = product.categoryId ?? null;
    const group = groups.get(categoryId);
    if (group) group.push(product);
    else groups.set(categoryId, [product]);
  }
  return groups;
}
