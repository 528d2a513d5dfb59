namespace Client;

/// <summary>The table of named colours that the start scene carries.</summary>
public sealed class ColorHelper : Component
{
    private static ColorHelper? s_instance;

    public List<ColorData> m_colorDataList = [];

    private readonly Dictionary<ColorEnumType, Color> m_colorDataDict = [];

    public static ColorHelper? Instance => s_instance.OrNull();

    /// <summary>Black for a type that the table lacks.</summary>
    public Color GetColor(ColorEnumType enumType) => m_colorDataDict.GetValueOrDefault(enumType, Color.Black);

    /// <summary>White while there is no palette.</summary>
    public static Color ColorOf(ColorEnumType color) => Instance?.GetColor(color) ?? Color.White;

    protected override void OnCreate()
    {
        s_instance = this;
        foreach (var entry in m_colorDataList)
            m_colorDataDict[entry.EnumType] = entry.Color;
    }

    /// <summary>One entry of the table.</summary>
    [Serializable]
    public sealed class ColorData
    {
        public ColorEnumType EnumType;
        public Color Color;
    }
}
