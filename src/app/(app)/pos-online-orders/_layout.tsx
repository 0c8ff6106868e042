/*
 * Passes no redirect; the list and detail routes check ONLINE_ORDER_VIEW themselves.
 */
import { SubAppStack } from '@/shell/SubAppStack';

export default function PosOnlineOrdersLayout() {
  return <SubAppStack />;
}
