/*
 * Turns a login type into the text and icon that the login and account windows show. ShowCurrent
 * reads the current session and writes both, with the user id, into the controls it is given;
 * NameOf also serves a window that is handed a route directly.
 */
using Engine.UI;

namespace Client;

/// <summary>How the windows name and picture a way of logging in.</summary>
public static class LoginRoute
{
    public static bool HasGameCenter => TessivSDK.shareInstance().IsSupportType(TessivLoginType.GAMECENTER);

    public static string NameOf(TessivLoginType type) => type switch
    {
        TessivLoginType.GUEST => Text(100127),
        TessivLoginType.Tessiv_PASSPORT => Text(100131),
        TessivLoginType.GAMECENTER => Text(100130),
        _ => type.ToString(),
    };

    /// <summary>Shows the current session's user id and route.</summary>
    public static void ShowCurrent(Text id, Text route, PolygonImage icon)
    {
        var session = TessivSession.currentSession;
        id.text = Text(100102, session.getTessivId());
        route.text = Text(100103, NameOf(session.getLoginType()));
        ClientUtils.LoadSprite(icon, IconOf(session.getLoginType()));
    }

    /// <summary>
    /// GUEST has no arm of its own and shares the device icon with types not listed, whereas NameOf
    /// falls back to the enum member's name.
    /// </summary>
    private static string IconOf(TessivLoginType type) => type switch
    {
        TessivLoginType.Tessiv_PASSPORT => RS.LoginIconTessiv,
        TessivLoginType.GAMECENTER => RS.LoginIconGameCenter,
        _ => RS.LoginIconDevice,
    };
}
