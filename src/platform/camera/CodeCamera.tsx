/*
 * Shows the camera's picture and passes on the text of each code it reads. It starts with the back
 * camera, tries the front one if that can't be mounted, and reports a failure only when the front
 * one fails too.
 */
import { type BarcodeType, type CameraType, CameraView } from 'expo-camera';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import type { CodeCameraProps } from './types';

/**
 * The scanner looks for these types only.
 */
const SYMBOLOGIES: BarcodeType[] = [
  'ean13',
  'ean8',
  'upc_a',
  'upc_e',
  'code39',
  'code93',
  'code128',
  'codabar',
  'itf14',
  'qr',
  'pdf417',
  'datamatrix',
  'aztec',
];

export function CodeCamera({ isTorchOn, onCode, onFailure }: CodeCameraProps) {
  // Some tablets have a camera on their screen's side only.
  const [facing, setFacing] = useState<CameraType>('back');
  return (
    <CameraView
      style={StyleSheet.absoluteFill}
      facing={facing}
      enableTorch={isTorchOn}
      barcodeScannerSettings={{ barcodeTypes: SYMBOLOGIES }}
      onBarcodeScanned={onCode && (({ data }) => onCode(data))}
      onMountError={() => (facing === 'back' ? setFacing('front') : onFailure())}
    />
  );
}
