import { createElement, type ReactNode } from 'react';

/** Without a year, only before its time: "10-12" may be anything. */
const DATE = /(\d{2}-\d{2}-\d{2,4}|\b\d{2}-\d{2}(?=,\s\d{2}:\d{2}))/;

const WHOLE = { whiteSpace: 'nowrap' } as const;

/** A browser would end a line after a hyphen: "24-07-", and the year below. */
export function wholeDates(children: ReactNode) {
  if (typeof children !== 'string' || !DATE.test(children)) return children;
  const parts = children.split(DATE);
  // Every second one is a date.
  return parts.map((part, index) =>
    index % 2 ? createElement('span', { key: index, style: WHOLE }, part) : part,
  );
}
