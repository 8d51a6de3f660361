// Shown after a game in Straight mode, where each point is worth coins. The layout is the same as in other modes, but
// the data contains the value of a point.
export { default, pictures } from './RezUrideResultView';
