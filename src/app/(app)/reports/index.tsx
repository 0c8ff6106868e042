/*
 * Shows the reports overview without a permission guard at this level.
 */
import { ReportsOverviewPage } from '@/features/reports/home/ReportsOverviewPage';

export default function ReportsIndexRoute() {
  return <ReportsOverviewPage />;
}
