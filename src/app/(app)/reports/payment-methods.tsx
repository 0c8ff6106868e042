/*
 * Shows the payment methods report, or redirects when the guard for the key 'payment-methods'
 * hands back an address.
 */
import { Redirect } from 'expo-router';
import { useRequireReport } from '@/core/permissions/routeGuards';
import { PaymentMethodsReportPage } from '@/features/reports/payment-methods/PaymentMethodsReportPage';

export default function PaymentMethodsReportRoute() {
  const redirect = useRequireReport('payment-methods');
  return redirect ? <Redirect href={redirect} /> : <PaymentMethodsReportPage />;
}
