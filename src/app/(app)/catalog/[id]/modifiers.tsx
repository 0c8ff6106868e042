/*
 * Passes the path id to the product modifiers page as it is, with no fallback value.
 */
import { useLocalSearchParams } from 'expo-router';
import { ProductModifiersPage } from '@/features/modifiers/product/ProductModifiersPage';

export default function ProductModifiersRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <ProductModifiersPage id={id} />;
}
