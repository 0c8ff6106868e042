import { type Href, router, useNavigationContainerRef } from 'expo-router';
import { onward } from '@/ui/screen/onward';
import { openEntry } from '../openEntry';
import { hrefPathname } from './hrefMatching';
import { pathSegments, planSectionNavigation } from './planSectionNavigation';

type Navigation = ReturnType<typeof useNavigationContainerRef>;

/**
 * Moves to a section of an app. A screen that lies on a stack already is returned to: pushing it again
 * would keep two copies alive, and lead back through both.
 */
export function useNavigateToSection() {
  const navigation = useNavigationContainerRef();
  return (href: Href) => navigateTo(navigation, href);
}

function navigateTo(navigation: Navigation, href: Href) {
  onward.isNoted = true;
  const plan = planFor(navigation, href);
  if (!plan || plan.pops.length === 0) {
    router.navigate(href);
    return;
  }
  const goOn = () => onceReturned(navigation, () => navigateTo(navigation, href));
  for (const { target, count } of plan.pops) {
    const before = openEntry(navigation);
    navigation.dispatch({ type: 'POP', payload: { count, goOn }, target });
    // A screen with unsaved work asks first, and goes on by itself if nobody minds.
    if (openEntry(navigation) === before) return;
  }
  if (!plan.reached || hasParams(href)) onceReturned(navigation, () => router.navigate(href));
}

function planFor(navigation: Navigation, href: Href) {
  const path = hrefPathname(href)?.split('?')[0];
  if (!path || !navigation.isReady()) return null;
  return planSectionNavigation(navigation.getRootState(), pathSegments(path));
}

const hasParams = (href: Href) =>
  typeof href === 'string' ? href.includes('?') : Object.keys(href.params ?? {}).length > 0;

/**
 * The browser's history notes one step at a time: told of the return and of the next screen at once,
 * it would lose an entry, and going back would end outside the app.
 */
function onceReturned(navigation: Navigation, goOn: () => void) {
  const stop = navigation.addListener('state', () => {
    stop();
    queueMicrotask(goOn);
  });
}
