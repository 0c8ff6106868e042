import { useIsFocused, useNavigation } from 'expo-router';
import { useEffect, useRef } from 'react';
import { makeFocusable } from '@/platform/modality/makeFocusable';
import { onward } from './onward';

const APP = 'Kova';

/** The latest is in front: what covers a page for a while has a title, too. */
const titles: string[] = [];

const nameTab = () => {
  document.title = [...titles.slice(-1), APP].join(' · ');
};

function showTitle(title: string) {
  titles.push(title);
  nameTab();
  return () => {
    titles.splice(titles.lastIndexOf(title), 1);
    nameTab();
  };
}

/** Names the tab after the heading, and brings the focus there when people go on to a page: they hear where they are. */
export function usePageTitle(title: string) {
  const page = useNavigation();
  const isFocused = useIsFocused();
  const isKnown = useRef(false);
  useEffect(() => (isFocused ? showTitle(title) : undefined), [title, isFocused]);
  useEffect(() => {
    if (!isFocused) return;
    // A sheet that has led here covers the page until then, and a field of its own may take the focus.
    const frame = requestAnimationFrame(() => {
      enter(page, isKnown.current);
      isKnown.current = true;
    });
    return () => cancelAnimationFrame(frame);
  }, [page, isFocused]);
}

/** The page that people came to last, and its heading if that took the focus. */
let open: { page: object; heading?: HTMLElement } | undefined;

function enter(page: object, isKnown: boolean) {
  const before = open;
  const isOnward = !isKnown || onward.isNoted;
  onward.isNoted = false;
  open = { page, heading: before?.heading };
  const focused = document.activeElement;
  const isFree = !focused || focused === document.body || !isInFront(focused);
  // Once it has loaded, a page may draw its heading anew.
  const isLost = isFree && before?.heading?.isConnected === false;
  if (!before || !(before.page === page ? isLost : isOnward)) return;
  if (!isFree && focused.matches('input, textarea')) return;
  const heading = [...document.querySelectorAll<HTMLElement>(PAGE_HEADINGS)].find(isInFront);
  if (!heading) return;
  open.heading = heading;
  makeFocusable(heading);
  heading.focus({ preventScroll: true });
}

/** Sheets have one of their own. */
const PAGE_HEADINGS = 'h1:not([role$=dialog] *)';

const isInFront = (element: Element) => element.checkVisibility() && !element.closest('[inert]');
