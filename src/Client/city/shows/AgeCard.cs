using Engine.UI;

namespace Client;

/// <summary>Fills what the tip and the banner of a new age say about the age that the player has reached.</summary>
public sealed class AgeCard : Component
{
    /// <summary>The mottoes of the later ages follow that of the second.</summary>
    private const int SecondMottoText = 2109002, RoomText = 2109006;

    private static readonly Color s_past = new(0.72f, 0.72f, 0.76f), s_toCome = new(0.05f, 0.04f, 0.09f, 0.75f);

    public Text? motto, room;

    /// <summary>The player's town in each age.</summary>
    public PolygonImage[] towns = [];

    /// <summary>Is put on the new one.</summary>
    public SceneObject? spotlight;

    protected override void OnStart()
    {
        if (Proxy<CityBuildingProxy>()?.GetCityAgeSizeDefine() is not { } age)
            return;

        motto?.text = Text(SecondMottoText + Math.Max(0, age.age - 2));
        room?.text = Text(RoomText, age.size);
        foreach (var (index, town) in towns.Index())
        {
            ClientUtils.LoadSprite(town, $"city_map[city_{Proxy<PlayerProxy>().GetCivilization()}_{index + 1}]");
            town.Color = index + 1 < age.age ? s_past : index + 1 > age.age ? s_toCome : Color.White;
        }

        if (towns.ElementAtOrDefault(age.age - 1)?.Object is not { } reached)
            return;

        spotlight?.Position = reached.Position;
        Tween.Scale(reached, new Vector3(1.4f), 0.7f).SetEase(Ease.OutBack);
    }
}
