/*
 * Shows the businesses page and passes on 'code' from the address.
 */
import { BusinessesPage } from '@/features/account/businesses/BusinessesPage';
import { useTextParams } from '@/shell/useTextParams';

export default function BusinessesRoute() {
  return <BusinessesPage {...useTextParams('code')} />;
}
