namespace Client;

/// <summary>How far a login has come: the body of the notification "LoginEvent".</summary>
public enum LoginState
{
    ConnectLoginServer,
    LoginServerError,
    ConnectGameServer,
    GameServerOK,
    GameServerError,
}
