namespace Client;

/// <summary>A looping effect on buildings. It is made once for each model, goes with it, and is only switched on and off.</summary>
public sealed class BuildingEffects(string assetName)
{
    public void Set(long index, bool isOn)
    {
        if (BuildingAnchor.Of(index) is not { } model)
            return;

        // The holder is there at once, so a switch while the effect loads needs no bookkeeping.
        var holder = model.Find(assetName);
        if (holder == null && isOn)
        {
            holder = new SceneObject(assetName, model);
            ClientUtils.UIAddEffect(assetName, holder);
        }

        holder?.SetActive(isOn);
    }
}
