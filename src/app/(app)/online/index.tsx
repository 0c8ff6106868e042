/*
 * Forwards the old online orders address to '/pos-online-orders'.
 */
import { Redirect } from 'expo-router';

export default function OnlineOrdersLegacyRedirect() {
  return <Redirect href="/pos-online-orders" />;
}
