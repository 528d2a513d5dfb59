using Engine.UI;

namespace Client;

/// <summary>Tells by colour and by shape that the player has too little to pay a price.</summary>
public static class Shortage
{
    private const string Sign = "img_short";

    /// <param name="price">A label of the style <c>price</c>; any other only turns red.</param>
    /// <param name="affordable">Its colour if the player can pay.</param>
    public static void ShowPrice(this LanguageText price, bool isEnough, Color affordable)
    {
        price.Color = isEnough ? affordable : Color.Red;
        price.Get<Outline>()?.Enabled = !isEnough;
        price.Object.Find(Sign)?.SetActive(!isEnough);
    }
}
