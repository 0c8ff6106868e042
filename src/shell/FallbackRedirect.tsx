import { type Href, router, useFocusEffect } from 'expo-router';

/**
 * Leads away from a screen that the person can't stay on. Whoever signed them in or out may be about
 * to open a screen of their own choice: that one wins, because it leaves this one first.
 */
export function FallbackRedirect({ href }: { href: Href }) {
  useFocusEffect(() => {
    const timer = setTimeout(() => router.replace(href));
    return () => clearTimeout(timer);
  });
  return null;
}
