/*
 * Joins the permission hook and the camera view into one service.
 */
import { CodeCamera } from './CodeCamera';
import type { CodeCameraService } from './types';
import { useCameraAccess } from './useCameraAccess';

export const codeCamera = { useCameraAccess, CodeCamera } satisfies CodeCameraService;
