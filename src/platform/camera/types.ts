import type { ReactElement } from 'react';

/** `absent` where no camera can be had at all. */
export type CameraAccess = 'checking' | 'refused' | 'granted' | 'absent';

export type CodeCameraProps = {
  isTorchOn: boolean;
  /** Called for every sighting, many times a second. Without it nothing is looked for. */
  onCode?: (code: string) => void;
  /** The camera could not be started. */
  onFailure: () => void;
};

export type CodeCameraService = {
  useCameraAccess: () => { access: CameraAccess; askForAccess: () => void };
  /** The camera's picture, filling its parent, with bar and 2-D codes read from it. */
  CodeCamera: (props: CodeCameraProps) => ReactElement | null;
};
