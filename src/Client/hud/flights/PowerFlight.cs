/*
 * Start hides the picture until the comet has loaded, then Fly hands it to the flight with the
 * comet as its hidden child. During the leap Change puts the comet into the flight's single item,
 * so Flash and Linger, which read that item, act on whichever object is flying then.
 */
namespace Client;

/// <summary>A gain of power: its picture leaps up, flashes, and turns into a comet that flies to the counter.</summary>
internal sealed class PowerFlight(ItemFlyAniGroup flight, SceneObject picture, Vector3 scale)
{
    private const string CometEffect = "UI_10019", FlashEffect = "UI_10018";

    /// <summary>The comet takes over after this share of the leap, and the picture goes at its end.</summary>
    private const float ChangeShare = 0.5f / 0.7f;
    private const float FlashSeconds = 2, AfterglowSeconds = 0.25f;

    private readonly float m_leapSeconds = Data.Config.flyPowerUpTimePhase1 / 1000f;
    private readonly SceneObject m_layer = picture.Parent!;

    public void Start()
    {
        picture.SetActive(false);
        CoreUtils.assetService.Instantiate(CometEffect, Fly);
    }

    /// <summary>Without its comet the picture flies all the way.</summary>
    private void Fly(SceneObject comet)
    {
        comet.SetActive(false);
        comet.SetParent(picture);
        picture.SetActive(true);
        flight.SetAniTime(m_leapSeconds, Data.Config.flyPowerUpTimePhase2 / 1000f)
            .SetStepOneCallBack(Flash)
            .SetStep2CallBack(() => { })
            .SetStartReachCallback(Linger)
            .FlyItem(picture, scale);
        if (!comet.IsMissingAsset)
            Timer.Start(m_leapSeconds * ChangeShare, () => Change(comet), owner: comet);
    }

    private void Change(SceneObject comet)
    {
        // Linger empties the list, so a change that comes after the arrival finds no flyer and
        // does nothing.
        if (flight.m_rssAniItems is not [var flyer])
            return;

        var trails = comet.GetAllInChildren<Trail>(includeInactive: true);
        trails.ForEach(trail => (trail.Emitting, trail.SortingOrder) = (false, CanvasOrder.At(m_layer) + 1 ?? 0));
        // The comet has to leave the picture before the timer below destroys the picture with its
        // children.
        comet.SetParent(m_layer);
        (comet.LocalScale, comet.Position) = (Vector3.One, picture.Position);
        comet.SetActive(true);
        flyer.m_gameObject = comet;
        // With a leap of 0.7 s, Change runs at 0.5 s and this 0.2 s later; until then both are
        // shown, and the trails stay off.
        Timer.Start(m_leapSeconds * (1 - ChangeShare), () =>
        {
            picture.Destroy();
            trails.ForEach(trail => trail.Emitting = true);
        }, owner: picture);
    }

    private void Flash()
    {
        var place = flight.m_rssAniItems[0].m_gameObject.Position;
        ClientUtils.UIAddEffect(FlashEffect, m_layer, flash => flash.Position = place, autoRemove: true, FlashSeconds);
    }

    private void Linger()
    {
        // Read before the list is cleared, as the timer still needs the flyer to destroy it.
        var flyer = flight.m_rssAniItems[0].m_gameObject;
        flight.m_rssAniItems.Clear();
        Timer.Start(AfterglowSeconds, () => CoreUtils.assetService.Destroy(flyer), owner: flyer);
    }
}
