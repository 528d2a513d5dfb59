/*
 * Holds the fixed colours of the interface and translates a map colour back into the index of its
 * icon. Lod3IconColorIndex compares by value, first with the fixed colours in s_iconColors and
 * then with the land name colours that ColorHelper supplies, and the first match wins. A colour
 * that should have its own icon index must therefore be in one of the two tables, or it ends as 0.
 */
namespace Client;

// Colours, and the colour index of the map's far-zoom icons.
public static partial class RS
{
    public static readonly Color white = Color.White;
    public static readonly Color yellow = Color.FromBytes(255, 235, 4);
    public static readonly Color red = Color.FromBytes(225, 85, 79);
    public static readonly Color green = Color.FromBytes(93, 255, 143);
    /// <summary>
    /// The decimals are 73, 155 and 218 divided by 255 and cut off after six digits; IsSame is wide
    /// enough to match the exact fractions too.
    /// </summary>
    public static readonly Color blue = new(0.286274f, 0.607843f, 0.854901f);
    public static readonly Color purple = new(0.784313f, 0.349019f, 0.835294f);
    public static readonly Color LodCityMine = Color.FromBytes(0, 255, 118);
    public static readonly Color LodCityAlly = Color.FromBytes(0, 200, 255);
    public static readonly Color buildRed = Color.FromBytes(116, 22, 15);
    public static readonly Color buildGreen = Color.FromBytes(22, 58, 119);
    public static readonly Color buildBlue = blue;
    public static readonly Color LodGuildBuildMine = LodCityAlly;
    public static readonly Color LodGuildBuildAlly = Color.Red;
    public static readonly Color OriginDenarTextColor = Color.White;
    public static readonly Color GameToggleUnSelectColor = Color.FromBytes(190, 197, 213);
    public static readonly Color GameToggleSelectColor = Color.FromBytes(83, 89, 100);
    public static readonly Color Guild_Join_Selected_TitleColor = Color.Parse("#544f5b");
    public static readonly Color Guild_Join_Selected_ValueColor = Color.Parse("#6c6477");
    public static readonly Color Guild_Join_Unselected_TitleColor = Color.White;
    public static readonly Color Guild_Join_Unselected_ValueColor = Color.Parse("#9c99a6");

    /// <summary>For the hero qualities 1 to 5.</summary>
    public static readonly string[] HeroQualityColor = ["#ebe7d3", "#53db5b", "#1fc4ec", "#ca5cee", "#f3ca4e"];

    public static readonly string[] ResearchItemFontColor = ["#eae3d3", "#ffffff"];
    public static readonly string ResourcesConsumeDefaultColor = "#383838";
    public static readonly string ResourcesConsumeInBCBDefaultColor = "#232320";

    /// <summary>
    /// Must stay below the colours it copies: static fields are initialized in textual order, and
    /// one further down would still be the default value here.
    /// </summary>
    private static readonly (Color Color, int Index)[] s_iconColors =
    [
        (white, 0), (blue, 1), (LodCityAlly, 1), (LodGuildBuildMine, 1), (red, 2), (LodGuildBuildAlly, 2), (green, 3), (LodCityMine, 3),
        (purple, 4), (yellow, 5),
    ];

    /// <summary>
    /// The position is the icon index, so the order must follow the numbering white 0, blue 1, red
    /// 2, green 3.
    /// </summary>
    private static readonly ColorEnumType[] s_landNameColors =
        [ColorEnumType.LandObjName_White, ColorEnumType.LandObjName_Blue, ColorEnumType.LandObjName_Red, ColorEnumType.LandObjName_Green];

    /// <summary>0 white, 1 blue, 2 red, 3 green, 4 purple, 5 yellow; any other colour counts as white.</summary>
    public static int Lod3IconColorIndex(Color color)
    {
        foreach (var (known, index) in s_iconColors)
        {
            if (IsSame(color, known))
                return index;
        }

        for (var index = 0; index < s_landNameColors.Length; index++)
        {
            // Asked for on each call, so the result follows what ColorHelper holds at that moment.
            if (IsSame(color, SharedColor(s_landNameColors[index])))
                return index;
        }

        return 0;
    }

    /// <summary>
    /// Accepts a distance below 0.00001. One step of a byte channel is 1/255, about 0.0039, so
    /// neighbouring byte colours stay distinct while rounding errors pass.
    /// </summary>
    private static bool IsSame(Color a, Color b) => Vector4.DistanceSquared(a.ToVector(), b.ToVector()) < 1e-10f;

    /// <summary>
    /// Black while there is no ColorHelper. In Lod3IconColorIndex a black input then matches the
    /// first land name colour, which gives the same 0 as no match.
    /// </summary>
    private static Color SharedColor(ColorEnumType type) => ColorHelper.Instance?.GetColor(type) ?? Color.Black;
}
