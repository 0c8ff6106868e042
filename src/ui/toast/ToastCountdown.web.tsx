import type { CSSProperties } from 'react';
import type { ToastCountdownProps } from './ToastCountdown';
import { useCountdown } from './useCountdown';

/**
 * Two halves turn out of sight one after the other, and the arc's round end goes all the way back. The left half
 * comes to rest behind the arc's start: right at its edge, a hair of it would still show.
 */
const LOOK = `
.toast-ring, .toast-ring *, .toast-ring ::before, .toast-ring::before, .toast-ring::after {
  position: absolute; top: 0; box-sizing: border-box; content: "";
}
.toast-ring { left: 0; pointer-events: none; }
.toast-ring::after { inset: 0; border: var(--stroke) solid; border-radius: 50%; opacity: 0.16; }
.toast-ring > .half { width: 50%; height: 100%; overflow: hidden; }
.toast-ring > .half::before {
  width: 200%; height: 100%; border: var(--stroke) solid transparent; border-radius: 50%;
  border-top-color: currentColor; border-right-color: currentColor;
  animation: toast-ring-left var(--time) linear both;
}
.toast-ring > .right { left: 50%; }
.toast-ring > .right::before { right: 0; animation-name: toast-ring-right; }
.toast-ring > .end { width: 100%; height: 100%; animation: toast-ring-end var(--time) linear both; }
.toast-ring::before, .toast-ring > .end::before {
  left: calc(50% - var(--stroke) / 2); width: var(--stroke); height: var(--stroke);
  border-radius: 50%; background: currentColor;
}
@keyframes toast-ring-left { 0% { transform: rotate(225deg); } 50%, 100% { transform: rotate(43deg); } }
@keyframes toast-ring-right { 0%, 50% { transform: rotate(45deg); } 100% { transform: rotate(-135deg); } }
@keyframes toast-ring-end { 100% { transform: rotate(-360deg); } }
`;

/**
 * The same ring as on a phone, of parts that only turn: a browser does that by itself, while it would paint an
 * arc anew for every frame.
 */
export function ToastCountdown({ color, size, stroke = 2, ...time }: ToastCountdownProps) {
  const { delay, duration } = useCountdown(time);
  const own = { '--stroke': `${stroke}px`, '--time': `${duration}ms ${delay}ms` };
  return (
    <>
      <style href="toast-ring" precedence="default">
        {LOOK}
      </style>
      <div
        className="toast-ring"
        style={{ width: size, height: size, color, ...own } as CSSProperties}
      >
        <div className="half" />
        <div className="half right" />
        <div className="end" />
      </div>
    </>
  );
}
