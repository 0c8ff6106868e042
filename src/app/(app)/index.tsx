/*
 * The signed-in area's index route, which hands over to the landing page.
 */
import { LandingPage } from '@/start-up/landing/LandingPage';

export default function AppIndex() {
  return <LandingPage />;
}
