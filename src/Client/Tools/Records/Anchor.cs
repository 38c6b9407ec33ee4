/*
 * Names nine anchor points row by row, so CenterCenter is 4.
 */
namespace Client.Tools.Records;

enum Anchor { TopLeft, TopCenter, TopRight, CenterLeft, CenterCenter, CenterRight, BottomLeft, BottomCenter, BottomRight }
