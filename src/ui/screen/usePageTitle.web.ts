import { useIsFocused, useNavigation } from 'expo-router';
import { useEffect, useRef } from 'react';
import {
  canTakeFocus,
  type FocusPlace,
  focusPlace,
  isFocusFree,
  returnToPage,
} from '@/platform/modality/focusPlace';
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

/**
 * Names the tab after the heading, and brings the focus there when people go on to a page: they hear where they are.
 * Whoever comes back finds it where they left it.
 */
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

/** Where people were on each page that still waits below. */
const places = new WeakMap<object, FocusPlace | null>();

function enter(page: object, isKnown: boolean) {
  const before = open;
  const isOnward = !isKnown || onward.isNoted;
  onward.isNoted = false;
  open = { page, heading: before?.heading };
  if (!before) return;
  const isFree = isFocusFree();
  // Once it has loaded, a page may draw its heading anew.
  const isLost = isFree && before.heading?.isConnected === false;
  if (before.page === page && !isLost) return;
  if (before.page !== page) places.set(before.page, focusPlace());
  if (before.page !== page && !isOnward) {
    if (!isFree) return;
    const left = places.get(page);
    // A field would bring up the keyboard of a tablet.
    if (left?.element.isConnected && !isField(left.element)) return returnToPage(left);
  }
  if (!isFree && document.activeElement && isField(document.activeElement)) return;
  const heading = [...document.querySelectorAll<HTMLElement>(PAGE_HEADINGS)].find(canTakeFocus);
  if (!heading) return;
  open.heading = heading;
  makeFocusable(heading);
  heading.focus({ preventScroll: true });
}

/** Sheets have one of their own. */
const PAGE_HEADINGS = 'h1:not([role$=dialog] *)';

const isField = (element: Element) => element.matches('input, textarea');
