namespace ZorvGame;

delegate NetMessage CreateMessageEvent();
