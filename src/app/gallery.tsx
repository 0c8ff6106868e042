import { lazy, Suspense } from 'react';
import { LeaveAtOnce } from '@/shell/LeaveAtOnce';

/** Looked up only here, so that a build for users leaves the whole gallery out. */
const GalleryPage = __DEV__
  ? lazy(async () => ({ default: (await import('@/ui/gallery/GalleryPage')).GalleryPage }))
  : null;

export default function Gallery() {
  if (!GalleryPage) return <LeaveAtOnce />;
  return (
    <Suspense>
      <GalleryPage />
    </Suspense>
  );
}
