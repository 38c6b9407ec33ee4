namespace ZorvGame;

enum CampRelation { None, Restraint, BeRestraint }
