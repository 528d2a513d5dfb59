/*
 * Shows a short flash on a formation's row, loading it on first need and replaying it if it is
 * still there.
 */
namespace Client;

/// <summary>The flash over a fighting march whose rage is full.</summary>
internal static class AngerFlash
{
    private const string Asset = "combat_1007", Row = "row(Clone)", Name = "maxspEffect";
    private const double Seconds = 1;

    public static void AddAngerMaxEffect(SceneObject formation)
    {
        if (formation.Find(Row)?.Find(Name) is { } shown)
        {
            Restart(shown);
            return;
        }

        CoreUtils.assetService.Instantiate(Asset, flash =>
        {
            // Loading takes time, so the formation may be gone, parked or without its row by now;
            // the new object is then destroyed.
            if (formation.OrNull() is not { IsParked: false } || formation.Find(Row) is not { } row)
            {
                CoreUtils.assetService.Destroy(flash);
                return;
            }

            // The lookup at the top finds a running flash by this name.
            flash.Name = Name;
            flash.SetParent(row);
            (flash.LocalPosition, flash.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
            Restart(flash);
            Timer.Start(Seconds, () => CoreUtils.assetService.Destroy(flash), owner: flash);
        });
    }

    private static void Restart(SceneObject flash)
    {
        // Activating an active object does nothing, so it is switched off first.
        flash.SetActive(false);
        flash.SetActive(true);
    }
}
