import { AppPlaceholder } from '@/ui';

export default function InventoryStockRoute() {
  return <AppPlaceholder title="Stock Actual" emoji="📦" />;
}
