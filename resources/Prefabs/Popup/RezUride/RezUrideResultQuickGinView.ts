// Shown after a game in the mode Straight, where each point is worth coins. The layout is the same, but the data
// contains the value of a point.
export { default, pictures } from './RezUrideResultView';
