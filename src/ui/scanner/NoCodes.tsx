import { useEffect } from 'react';
import { onCodeInField } from './codesInFields';
import { refuseCode } from './refuseCode';

/** Stands beside a number that is being typed: a code that is scanned into it is taken out, and its "Enter" sends nothing. */
export function NoCodes() {
  useEffect(() => onCodeInField(refuseCode), []);
  return null;
}
