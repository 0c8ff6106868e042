import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { PaymentMethodsReportPage } from '@/features/reports/payment-methods/PaymentMethodsReportPage';

export default function PaymentMethodsReportRoute() {
  const redirect = useRequirePermission(PERMISSIONS.REPORTS_DAILY);
  return redirect ? <Redirect href={redirect} /> : <PaymentMethodsReportPage />;
}
