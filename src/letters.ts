// Browsers take long to make the first segmenter, and then have it ready for the page too: there the first name in
// other letters would hold up a frame.
if ('Segmenter' in Intl) new Intl.Segmenter();
close();
