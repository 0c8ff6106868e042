import { G, Image, Rect } from 'react-native-svg';
import { QrCode } from '@/ui/share/QrCode';
import { PX300_PER_MM, type QrSheetGeometry, qrRenderPlan } from '../qrSheetGeometry';
import { inkOf, type QrSheetLayout } from '../qrSheetLayout';
import { fitSheetText, type QrSheetItem } from '../qrSheetPages';
import { PX_PER_PT, SheetText } from './SheetText';

const FRAME_INSET = 6;
const LOGO = { width: 36 * PX_PER_PT, height: 18 * PX_PER_PT };
const HINT_SIZE = 7 * PX_PER_PT;
/** Between a text's line and what stands above it. */
const NAME_DROP = 14 * PX_PER_PT;
const HINT_DROP = 12 * PX_PER_PT;
/** An "Á", as a part of the font's size. */
const TALLEST_LETTER = 0.95;

/** The light edge around a code, as a part of its square. */
const QR_QUIET_FRACTION = 0.08;
/** The same around a logo in the middle of a code. */
const LOGO_EDGE = 0.06;

type QrSheetCellProps = { item: QrSheetItem; layout: QrSheetLayout; geometry: QrSheetGeometry };

/** One code with all that is printed around it, drawn from its cell's corner. */
export function QrSheetCell({ item, layout, geometry }: QrSheetCellProps) {
  const { cellW, cellH, qrSize, logoBand } = geometry;
  const top = logoBand + 4 * PX_PER_PT;
  const nameSize = layout.namePt * PX_PER_PT;
  // On dark paper the names are as light as the codes' squares, and would be lost where they touch them.
  const nameLine = top + qrSize + Math.max(NAME_DROP, nameSize * TALLEST_LETTER);
  const texts = { x: cellW / 2, fill: inkOf(layout, 'foreground') };
  return (
    <>
      {layout.frame === 'NONE' ? null : (
        <Rect
          x={FRAME_INSET}
          y={FRAME_INSET}
          width={cellW - 2 * FRAME_INSET}
          height={cellH - 2 * FRAME_INSET}
          rx={1.5 * layout.tileRadiusMm * PX300_PER_MM}
          fill="none"
          stroke={inkOf(layout, 'frameColor')}
          strokeWidth={layout.frameWidthMm * PX300_PER_MM}
          strokeDasharray={layout.frame === 'DASHED' ? 4 * PX_PER_PT : undefined}
        />
      )}
      {layout.logoDataUrl && logoBand > 0 ? (
        <Image
          {...LOGO}
          x={(cellW - LOGO.width) / 2}
          y={2 * PX_PER_PT}
          href={layout.logoDataUrl}
          preserveAspectRatio="xMidYMid meet"
        />
      ) : null}
      <G x={(cellW - qrSize) / 2} y={top}>
        <Code url={item.url} layout={layout} side={qrSize} />
      </G>
      {layout.showName ? (
        <SheetText {...texts} y={nameLine} fontSize={nameSize} fontWeight={700}>
          {fitSheetText(item.name, cellW, nameSize)}
        </SheetText>
      ) : null}
      {layout.showHint && layout.hintText.trim() ? (
        <SheetText
          {...texts}
          y={layout.showName ? nameLine + HINT_DROP : top + qrSize + NAME_DROP}
          fontSize={HINT_SIZE}
          opacity={0.65}
        >
          {fitSheetText(layout.hintText, cellW, HINT_SIZE)}
        </SheetText>
      ) : null}
    </>
  );
}

/** A light square with the code in it. */
function Code({ url, layout, side }: { url: string; layout: QrSheetLayout; side: number }) {
  const { level, logoSide } = qrRenderPlan(layout, { qrSize: side }, PX300_PER_MM);
  const quiet = Math.round(side * QR_QUIET_FRACTION);
  const light = inkOf(layout, 'qrLight');
  const edge = logoSide * LOGO_EDGE;
  return (
    <>
      {/* Rounder corners would cut into the code's own. */}
      <Rect
        width={side}
        height={side}
        rx={Math.min(layout.tileRadiusMm * PX300_PER_MM, 2 * quiet)}
        fill={light}
      />
      {/* A drawing of its own: outside a group, its scale would apply to all that follows. */}
      <G x={quiet} y={quiet}>
        <QrCode
          value={url}
          size={side - 2 * quiet}
          color={inkOf(layout, 'qrDark')}
          backgroundColor={light}
          ecl={level}
        />
      </G>
      {layout.logoDataUrl && logoSide > 0 ? (
        <G x={(side - logoSide) / 2} y={(side - logoSide) / 2}>
          <Rect width={logoSide} height={logoSide} rx={logoSide * 0.12} fill={light} />
          <Image
            x={edge}
            y={edge}
            width={logoSide - 2 * edge}
            height={logoSide - 2 * edge}
            href={layout.logoDataUrl}
            preserveAspectRatio="xMidYMid meet"
          />
        </G>
      ) : null}
    </>
  );
}
