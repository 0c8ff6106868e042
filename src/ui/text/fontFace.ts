import { isLoaded } from 'expo-font';
import { StyleSheet, type TextStyle } from 'react-native';
import { FONT_FAMILIES, faceWeight } from './fontFamilies';

// Android knows each weight as a family of its own, and answers a bold one with the
// system's font: the weight has to be in the name alone.
const faces = StyleSheet.create({
  400: { fontFamily: FONT_FAMILIES[400], fontWeight: 'normal' },
  500: { fontFamily: FONT_FAMILIES[500], fontWeight: 'normal' },
  600: { fontFamily: FONT_FAMILIES[600], fontWeight: 'normal' },
  700: { fontFamily: FONT_FAMILIES[700], fontWeight: 'normal' },
  800: { fontFamily: FONT_FAMILIES[800], fontWeight: 'normal' },
});

let loaded = false;

// Nothing is drawn before the font files have settled, so a text never waits for them.
function areFontsLoaded() {
  loaded ||= isLoaded(FONT_FAMILIES[400]);
  return loaded;
}

/** The system's font stands in when the files could not be loaded. */
export function fontFace(weight: TextStyle['fontWeight']): TextStyle {
  return areFontsLoaded() ? faces[faceWeight(weight)] : { fontWeight: weight };
}
