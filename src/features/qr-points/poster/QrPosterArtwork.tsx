import type { Ref } from 'react';
import Svg, { G, Rect, Text, type TextProps } from 'react-native-svg';
import { cutName } from '@/core/text/cutName';
import { cutText } from '@/core/text/cutText';
import { QrCode } from '@/ui/share/QrCode';
import { posterHeadlineSize, type QrPosterSubject, qrPosterHeadline } from './posterTexts';

/** In units of the drawing, and in pixels of the picture that is shared. */
export const POSTER_W = 1240;
export const POSTER_H = 1748;

const INK = '#101319';
const FAINT_INK = '#6B7280';
const LINE = '#E5E7EB';

const FRAME_INSET = 28;
const DIVIDER_INSET = 180;
const QR_SIDE = 760;

/** A letter is half as wide as it is high, and the address has to stay within the frame. */
const ADDRESS_ROOM = 2100;

const SCAN_IT = 'Escaneá el código con la cámara';

type QrPosterArtworkProps = {
  url: string;
  subject: QrPosterSubject;
  businessName: string;
  width: number;
  ref?: Ref<Svg>;
};

export function QrPosterArtwork({ url, subject, businessName, width, ref }: QrPosterArtworkProps) {
  const headline = cutName(qrPosterHeadline(subject), 22);
  const address = url.replace(/^https?:\/\//, '');
  return (
    <Svg
      ref={ref}
      width={width}
      height={(width * POSTER_H) / POSTER_W}
      viewBox={`0 0 ${POSTER_W} ${POSTER_H}`}
    >
      <Rect width={POSTER_W} height={POSTER_H} fill="#FFFFFF" />
      <Rect
        x={FRAME_INSET}
        y={FRAME_INSET}
        width={POSTER_W - 2 * FRAME_INSET}
        height={POSTER_H - 2 * FRAME_INSET}
        rx={48}
        fill="none"
        stroke={LINE}
        strokeWidth={4}
      />
      {businessName ? (
        <PosterText y={152} fontSize={42} letterSpacing={2} fill={FAINT_INK}>
          {cutText(businessName, 30)}
        </PosterText>
      ) : null}
      <PosterText y={310} fontSize={posterHeadlineSize(headline)} fontWeight={800}>
        {headline}
      </PosterText>
      {/* A drawing of its own: outside a group, its scale would apply to all that follows. */}
      <G x={(POSTER_W - QR_SIDE) / 2} y={430}>
        <QrCode
          value={url}
          size={QR_SIDE}
          color="#000000"
          backgroundColor="#FFFFFF"
          // A point without a code may have no address, either.
          onError={() => undefined}
        />
      </G>
      <PosterText y={1330} fontSize={54} fontWeight={600}>
        {SCAN_IT}
      </PosterText>
      <PosterText y={1402} fontSize={46} fill={FAINT_INK}>
        {subject.kind === 'TABLE' ? 'y pedí desde esta mesa' : 'y hacé tu pedido'}
      </PosterText>
      <Rect
        x={DIVIDER_INSET}
        y={1500}
        width={POSTER_W - 2 * DIVIDER_INSET}
        height={3}
        fill={LINE}
      />
      <PosterText y={1584} fontSize={Math.min(30, ADDRESS_ROOM / address.length)} fill={FAINT_INK}>
        {address}
      </PosterText>
    </Svg>
  );
}

/** Named, because a browser would write the picture in another family than the preview. */
const PosterText = (props: TextProps) => (
  <Text x={POSTER_W / 2} textAnchor="middle" fontFamily="sans-serif" fill={INK} {...props} />
);
