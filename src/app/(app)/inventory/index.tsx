/*
 * Inventory's index route, which renders the overview without further checks.
 */
import { InventoryOverviewPage } from '@/features/inventory/overview/InventoryOverviewPage';

export default function InventoryOverviewRoute() {
  return <InventoryOverviewPage />;
}
