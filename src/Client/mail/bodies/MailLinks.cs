using System.Text.RegularExpressions;
using Protomsg;

namespace Client;

/// <summary>What can be tapped in a mail's text.</summary>
public static partial class MailLinks
{
    private const int PlaceText = 300032;
    private const string ShowType = "showType-";
    private const string ScoutView = "FTE_Scout";
    private const float ServerUnits = 1000, FlightMilliseconds = 1000;
    private const float HalfMapPosition = PosHelper.Const6 / 2;

    [GeneratedRegex("(<href=[^>]+>)(.*?)(</href>)")]
    private static partial Regex Link { get; }

    /// <summary>Shows the text with its links in their colour.</summary>
    public static void SetLinked(this LinkImageText label, string text, Action<string> follow)
    {
        label.text = Link.Replace(text, "$1<color=#1c64b0>$2</color>$3");
        label.onHrefClick.RemoveAllListeners();
        label.onHrefClick.AddListener(follow);
    }

    /// <summary>Makes the link name a place in server units and fly there.</summary>
    public static void SetPlace(this UI_Model_Link_SubView link, vector2d place)
    {
        var position = PosHelper.ServerPosToLocal(place);
        link.SetPlace((int)position.X, (int)position.Y);
    }

    /// <summary>The same for a place as players read it.</summary>
    public static void SetPlace(this UI_Model_Link_SubView link, int x, int y)
    {
        link.SetLinkText(Text(PlaceText, x, y));
        link.SetPos(x, y);
        link.RegisterPosJumpEvent();
    }

    /// <summary>The same for what a scout was sent to, which is looked at from as near. Without a place the link is hidden.</summary>
    public static void SetScoutedPlace(this UI_Model_Link_SubView link, vector2d? place)
    {
        link.SetVisible(place != null);
        if (place == null)
            return;

        link.SetPlace(place);
        link.m_btn_treaty_GameButton.OnClick(() =>
        {
            UI.s_Email.Close();
            Notify(CmdConstant.CancelCameraFollow);
            WorldMainCamera.Instance?.ViewTerrainPos(place.X / ServerUnits, place.Y / ServerUnits, FlightMilliseconds);
            WorldMainCamera.Instance?.SetCameraDxf(WorldMainCamera.Instance.getCameraDxf(ScoutView), FlightMilliseconds);
        });
    }

    /// <summary>A place as "x,y", in server units.</summary>
    public static void FlyToPlace(string link)
    {
        if (PlaceOf(link) is not var (x, y))
            return;

        UI.s_Email.Close();
        Notify(CmdConstant.CancelCameraFollow);
        FlyTo(PosHelper.ServerUnitToClientUnit(x), PosHelper.ServerUnitToClientUnit(y));
    }

    /// <summary>The same, to the middle of the map position that holds the place.</summary>
    public static void FlyToPosition(string link)
    {
        if (PlaceOf(link) is not var (x, y))
            return;

        UI.s_Email.Close();
        FlyTo(x / PosHelper.ServerToClientShow * PosHelper.Const6, y / PosHelper.ServerToClientShow * PosHelper.Const6);
    }

    /// <summary>An address, after options that end with '*'. A "showType" other than 1 asks for the system's browser.</summary>
    public static void OpenAddress(string link)
    {
        var parts = link.Split('*');
        if (!Uri.TryCreate(parts[^1], UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
            return;

        if (parts[..^1].LastOrDefault(part => part.StartsWith(ShowType, StringComparison.Ordinal)) is null or ShowType + "1")
            HotfixUtil.OpenBrowser(parts[^1], isFull: true);
        else
            TessivSDKUtils.shareInstance().OpenBrowser(parts[^1]);
    }

    private static (int x, int y)? PlaceOf(string link) =>
        link.Split(',') is [var first, var second, ..] && int.TryParse(first, out var x) && int.TryParse(second, out var y) ? (x, y) : null;

    private static void FlyTo(float x, float z)
    {
        if (WorldMainCamera.Instance is not { } camera)
            return;

        camera.SetCameraDxf(camera.getCameraDxf("map_tactical"), FlightMilliseconds);
        camera.ViewTerrainPos(x + HalfMapPosition, z + HalfMapPosition, FlightMilliseconds);
    }
}
