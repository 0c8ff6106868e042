/*
 * Draws a gift card as one SVG, which serves both as the preview and as the picture that is
 * shared. The layout is written in fixed drawing units and the `viewBox` scales it to the asked
 * width, so sizes and positions hold at any scale. SVG paints in document order: background,
 * sheen, texts and logo, then the QR code on its white plate.
 */
import type { Ref } from 'react';
import Svg, {
  Defs,
  G,
  Image,
  LinearGradient,
  Rect,
  Stop,
  Text,
  type TextProps,
} from 'react-native-svg';
import { formatCLP } from '@/core/money/money';
import type { ServerAmount } from '@/domain/orders/types';
import { QrCode } from '@/ui/share/QrCode';
import { fadedTextOn, type GiftCardPalette, readableTextOn } from './cardPalettes';
import { fitBusinessName } from './cardTexts';

/** A bank card's. */
const CARD_RATIO = 85.6 / 54;

/** In units of the drawing, and in pixels of the picture that is shared. */
export const CARD_W = 1080;
/**
 * 1080 / (85.6 / 54) is about 681.3, so the card is 681 units high. Positions counted from the
 * bottom edge depend on this.
 */
export const CARD_H = Math.round(CARD_W / CARD_RATIO);

const CARD_TITLE = 'GIFT CARD';

/**
 * Left edge of the texts and right edge of the logo. The QR code is set in by a further 24, so its
 * plate ends at 1008 of 1080.
 */
const MARGIN = 64;
const LOGO_SIDE = 120;
/**
 * With `PLATE_EDGE` on both sides the white plate measures 190 + 2 × 16 = 222 units.
 */
const QR_SIDE = 190;
const PLATE_EDGE = 16;
/** With the plate's edge, scanners get the four modules of white that they look for. */
const QUIET_ZONE = 18;

type GiftCardArtworkProps = {
  code: string;
  balance: ServerAmount;
  businessName: string;
  /** A data address: a picture drawn from this one can't load anything. */
  logo: string | null;
  /**
   * Null prints that the card doesn't expire; it does not leave the line out.
   */
  expiryLabel: string | null;
  /**
   * Null leaves the line out. Otherwise the scheme in front of the address is cut off before it is
   * printed.
   */
  storeUrl: string | null;
  palette: GiftCardPalette;
  width: number;
  ref?: Ref<Svg>;
};

export function GiftCardArtwork({
  code,
  balance,
  businessName,
  logo,
  expiryLabel,
  storeUrl,
  palette: { bg, accent },
  width,
  ref,
}: GiftCardArtworkProps) {
  // Both text colours follow from the background alone. The accent paints only the balance and is
  // taken as given, so a new palette needs an accent that reads well on its own background.
  const primary = readableTextOn(bg);
  const secondary = fadedTextOn(bg);
  // Shared by the background and the sheen, so that both cover the same area with the same rounded
  // corners.
  const whole = { width: CARD_W, height: CARD_H, rx: 48 };
  // The height follows from the width: 420 gives 420 × 681 / 1080, about 265. A text's `y` is its
  // baseline, so the lower lines stand at 471, 561, 605 and 641; a larger font grows upwards,
  // towards the line above.
  return (
    <Svg
      ref={ref}
      width={width}
      height={(width * CARD_H) / CARD_W}
      viewBox={`0 0 ${CARD_W} ${CARD_H}`}
    >
      <Defs>
        <LinearGradient id="brillo" x1="0" y1="0" x2="1" y2="1">
          <Stop offset="0" stopColor="#FFFFFF" stopOpacity="0.10" />
          <Stop offset="0.55" stopColor="#FFFFFF" stopOpacity="0.02" />
          <Stop offset="1" stopColor="#000000" stopOpacity="0.16" />
        </LinearGradient>
      </Defs>
      <Rect {...whole} fill={bg} />
      <Rect {...whole} fill="url(#brillo)" />
      <CardText y={106} fontSize={40} fontWeight={700} fill={primary}>
        {fitBusinessName(businessName)}
      </CardText>
      <CardText y={152} fontSize={26} letterSpacing={4} fill={secondary}>
        {CARD_TITLE}
      </CardText>
      {logo ? (
        <Image
          x={CARD_W - MARGIN - LOGO_SIDE}
          y={56}
          width={LOGO_SIDE}
          height={LOGO_SIDE}
          preserveAspectRatio="xMidYMid meet"
          href={logo}
        />
      ) : null}
      <CardText y={CARD_H - 210} fontSize={112} fontWeight={800} fill={accent}>
        {formatCLP(balance)}
      </CardText>
      <CardText y={CARD_H - 120} fontSize={42} fontWeight={600} letterSpacing={6} fill={primary}>
        {code}
      </CardText>
      <CardText y={CARD_H - 76} fontSize={24} fill={secondary}>
        {expiryLabel ? `Válida hasta ${expiryLabel}` : 'Sin fecha de vencimiento'}
      </CardText>
      {storeUrl ? (
        <CardText y={CARD_H - 40} fontSize={22} fill={secondary}>
          {storeUrl.replace(/^[a-z][a-z\d+.-]*:\/\//i, '')}
        </CardText>
      ) : null}
      <G x={CARD_W - MARGIN - QR_SIDE - 24} y={CARD_H - MARGIN - QR_SIDE - 24}>
        <Rect
          x={-PLATE_EDGE}
          y={-PLATE_EDGE}
          width={QR_SIDE + 2 * PLATE_EDGE}
          height={QR_SIDE + 2 * PLATE_EDGE}
          rx={20}
          fill="#FFFFFF"
        />
        <QrCode
          value={code}
          size={QR_SIDE}
          quietZone={QUIET_ZONE}
          color="#101319"
          backgroundColor="#FFFFFF"
        />
      </G>
    </Svg>
  );
}

/** Named, because a browser would write the picture in another family than the preview. */
const CardText = (props: TextProps) => <Text x={MARGIN} fontFamily="sans-serif" {...props} />;
