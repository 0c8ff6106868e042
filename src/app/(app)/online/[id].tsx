/*
 * Keeps old order addresses working by forwarding the id to '/pos-online-orders/[id]'.
 */
import { Redirect, useLocalSearchParams } from 'expo-router';

export default function OnlineOrderDetailLegacyRedirect() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <Redirect href={{ pathname: '/pos-online-orders/[id]', params: { id } }} />;
}
