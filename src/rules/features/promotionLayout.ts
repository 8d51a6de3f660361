export type Rgba = [red: number, green: number, blue: number, alpha: number];

/** An element in the layout of a special offer. The server sends these layouts. */
export interface LayoutElement {
  type?: number;
  x?: number;
  y?: number;
  scale?: number;
  background_color?: Rgba;
  image_url?: string;
  text?: string;
  text_size?: number;
  text_color?: Rgba;
  price?: string;
  onclick?: [action: number, goods: number];
}
