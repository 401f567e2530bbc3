import type { CSSProperties } from 'vue'
import { rpx } from '@/core/device/system'

interface ButtonLook {
  /** 1 and 3 are filled, 2 and 4 outlined; 3 and 4 have round ends. */
  buyBtnStyle?: number
  buttonColor?: string
  buyBtnTextColor?: string
}

/** The text button on goods cards. How round style 4 is differs from block to block; no permission to buy greys it. */
export function buyButtonStyle({ buyBtnStyle = 1, buttonColor, buyBtnTextColor }: ButtonLook, isAllowed: boolean, fourth: number): CSSProperties {
  const color = isAllowed ? buttonColor || '#ff4544' : '#999999'
  const isFilled = buyBtnStyle % 2 === 1
  return {
    borderColor: color,
    borderRadius: rpx({ 3: 999, 4: fourth }[buyBtnStyle] ?? 0),
    background: isFilled ? color : undefined,
    color: (isAllowed && buyBtnTextColor) || (isFilled ? '#FFFFFF' : color),
  }
}
