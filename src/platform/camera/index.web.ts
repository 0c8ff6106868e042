import type { CodeCameraService } from './types';

/** Codes are read by a till's own scanner there, or typed. */
export const codeCamera = {
  useCameraAccess: () => ({ access: 'absent', askForAccess: () => undefined }),
  CodeCamera: () => null,
} satisfies CodeCameraService;
