import { StyleSheet, type TextStyle } from 'react-native';
import { type FaceWeight, FONT_FAMILIES, faceWeight } from './fontFamilies';

// A browser falls back by itself, but would thicken a face that is bold already.
const face = (weight: FaceWeight) => ({
  fontFamily: `${FONT_FAMILIES[weight]}, System`,
  fontWeight: weight,
  fontSynthesis: 'none',
});

const faces = StyleSheet.create({
  400: face(400),
  500: face(500),
  600: face(600),
  700: face(700),
  800: face(800),
});

export function fontFace(weight: TextStyle['fontWeight']): TextStyle {
  return faces[faceWeight(weight)];
}
