export type Colour = [red: number, green: number, blue: number, alpha: number];

/** A part of an offer's picture, as the server composes it. */
export interface LayoutElement {
  type?: number;
  x?: number;
  y?: number;
  scale?: number;
  background_color?: Colour;
  image_url?: string;
  text?: string;
  text_size?: number;
  text_color?: Colour;
  price?: string;
  onclick?: [action: number, goods: number];
}
