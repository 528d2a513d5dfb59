using SprotoType;

namespace Client;

/// <summary>The smiths' queue. It is a part of the role's record, which no server sends, so in the game there is none.</summary>
public static class MaterialQueue
{
    private const int MaterialSlots = 5;

    extension(PlayerProxy player)
    {
        public QueueInfo? GetCurProduceItems() => player.CurrentRoleInfo.materialQueue;

        public bool HasCompleteProduceItems() => player.GetCurProduceItems()?.completeItems?.Count > 0;

        public bool IsProducingMaterial() => player.GetCurProduceItems()?.produceItems?.Count > 0;

        public bool IsMaterialProduceQueueFull() => player.GetCurProduceItems()?.produceItems?.Count >= MaterialSlots;

        public bool CanProduceItem() => !player.IsMaterialProduceQueueFull();

        public void AwardProduceMaterial() => AppFacade.GetInstance().SendSproto(new Build_AwardProduceMaterial.request());
    }
}
