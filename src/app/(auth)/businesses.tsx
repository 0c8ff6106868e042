import { useLocalSearchParams } from 'expo-router';
import { BusinessesPage } from '@/features/account/businesses/BusinessesPage';

export default function BusinessesRoute() {
  return <BusinessesPage {...useLocalSearchParams()} />;
}
