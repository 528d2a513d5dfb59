namespace Client;

/// <summary>The signs that flags are made of, and the drawing of a flag. Its four signs are cloth, colour, logo and logo colour.</summary>
public static class AllianceSigns
{
    private const int ClothType = 1;
    private const int ClothColourType = 2;
    private const int LogoType = 3;
    private const int LogoColourType = 4;

    public static IReadOnlyList<AllianceSignDefine> AllianceSignDefines => Data.All<AllianceSignDefine>();

    /// <summary>The cloths.</summary>
    public static List<AllianceSignDefine> SiginFlagSimples() => OfType(ClothType);

    public static List<AllianceSignDefine> SiginFlagSimpleColors() => OfType(ClothColourType);

    /// <summary>The logos.</summary>
    public static List<AllianceSignDefine> SiginFlags() => OfType(LogoType);

    public static List<AllianceSignDefine> SiginFlagColors() => OfType(LogoColourType);

    public static AllianceSignDefine? GetSignByID(int id) => Data.Find<AllianceSignDefine>(id);

    public static uint GetDefaultGuildFlagSign() => FlagIcon.Default;

    /// <summary>White for a sign that does not exist or has no colour.</summary>
    public static Color ColorOf(int id) => Color.TryParse(GetSignByID(id)?.colour, out var color) ? color : Color.White;

    /// <summary>0 for anything but four signs.</summary>
    public static uint ParseFlagSignListToUInt(IReadOnlyList<int>? signs)
    {
        if (signs?.Count == FlagIcon.SignCount)
            return FlagIcon.Pack(signs);

        Log.Error($"旗帜信息链表转为存储值出错 -> ParaseFlagSignListToUInt:{string.Join(',', signs ?? [])}");
        return 0;
    }

    /// <summary>Draws a flag on a building of the map, and gives its pennants the same colour.</summary>
    public static void setFlag(SceneObject go, IReadOnlyList<int>? signs)
    {
        if (signs is not [var cloth, var clothColour, var logo, var logoColour, ..])
            return;

        Draw(go.Find("alliance/flag")?.Get<SpriteRenderer>(), cloth, clothColour);
        Draw(go.Find("alliance/logo")?.Get<SpriteRenderer>(), logo, logoColour);
        go.GetInChildren<MaskSprite>()?.SetColor1(ColorOf(clothColour));
    }

    /// <summary>Draws a flag on a widget.</summary>
    public static void SetUIFlag(IReadOnlyList<int>? signs, SceneObject go)
    {
        if (signs is not [var cloth, var clothColour, var logo, var logoColour, ..])
            return;

        Draw(go.Find("flag")?.Get<PolygonImage>(), cloth, clothColour);
        Draw(go.Find("logo")?.Get<PolygonImage>(), logo, logoColour);
    }

    private static List<AllianceSignDefine> OfType(int type) => [.. AllianceSignDefines.Where(sign => sign.type == type)];

    private static void Draw(SpriteRenderer? renderer, int picture, int colour)
    {
        if (renderer != null && GetSignByID(picture) is { } sign)
            ClientUtils.LoadSprite(renderer, sign.realityIcon, () => renderer.Color = ColorOf(colour) with { A = renderer.Color.A });
    }

    private static void Draw(PolygonImage? image, int picture, int colour)
    {
        if (image == null || GetSignByID(picture) is not { } sign)
            return;

        ClientUtils.LoadSprite(image, sign.realityIcon);
        image.Color = ColorOf(colour);
    }
}
