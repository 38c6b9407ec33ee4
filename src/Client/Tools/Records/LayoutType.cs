/*
 * Names five layout modes, with Auto, the value 0, as default.
 */
namespace Client.Tools.Records;

enum LayoutType { Auto, Aim, Extend, BodyExtend, ScrollViewExtend }
