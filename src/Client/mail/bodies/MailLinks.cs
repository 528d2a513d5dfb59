using System.Text.RegularExpressions;
using Protomsg;

namespace Client;

/// <summary>What can be tapped in a mail's text.</summary>
public static partial class MailLinks
{
    private const int PlaceText = 300032;
    private const string ShowType = "showType-";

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
        link.SetLinkText(Text(PlaceText, (int)position.X, (int)position.Y));
        link.SetPos((int)position.X, (int)position.Y);
        link.RegisterPosJumpEvent();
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
}
