// Where every point is paid: the value of a point, which comes with the data, makes the difference.
export { default, pictures } from './RezUrideResultView';
