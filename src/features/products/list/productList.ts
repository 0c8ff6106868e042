/*
 * Filters the loaded products and words the texts that the list shows about them, without any
 * state.
 */
import { counted } from '@/core/text/counted';
import type { Product } from '@/domain/catalog/products/types';
import { productTypeLabel } from '../productTypeLabel';

type Filter = { categoryId: string | null; search: string };

/** In the server's order. Capitals don't matter in a search, accents do. */
export function filterProducts(products: readonly Product[], { categoryId, search }: Filter) {
  // An empty text is contained in each name, so a blank search hides nothing.
  const text = search.trim().toLowerCase();
  return products.filter(
    (product) =>
      (categoryId === null || product.categoryId === categoryId) &&
      product.name.toLowerCase().includes(text),
  );
}

/**
 * A truncated list gets a plus, as its count is only a lower bound: "1000+ productos".
 */
export function productsSummary(products: number, categories: number, truncated: boolean) {
  const productPart = truncated
    ? `${products}+ productos (no se cargó todo)`
    : counted(products, 'producto', 'productos');
  return `${productPart} · ${categories} ${categories === 1 ? 'categoría' : 'categorías'}`;
}

/**
 * Empty parts are dropped before joining, so a product without a description leaves no dangling
 * dot.
 */
export const productSubtitle = ({ productType, description }: Product) =>
  [productTypeLabel(productType), description].filter(Boolean).join(' · ');
