/*
 * Turns calls on BagProxy into request records and passes each one to Order, which hands it to
 * AppFacade and then shows a tip. The methods are extension members, so callers write them as if
 * the bag had them. They return nothing and change nothing in the bag themselves.
 */
using SprotoType;

namespace Client;

/// <summary>
/// The smithy's orders. They are records, since there are no other messages for them: no server hears them, so each tells the player that
/// the smithy is not open.
/// </summary>
public static class SmithyOrders
{
    private const int NotOpenYetText = 100045;

    extension(BagProxy bag)
    {
        public void ProduceItem(int ID) => Order(new Build_ProduceMaterial.request { itemId = ID });

        public void CancelProduceItem(int index) => Order(new Build_CancelProduceMaterial.request { index = index });

        public void ResolveMaterial(int itemID, long count, bool isMax) =>
            Order(new Build_MaterialDecomposition.request { itemId = itemID, count = count, max = isMax });

        public void MixMaterial(int itemID, long count, bool isMax) =>
            Order(new Build_MaterialSynthesis.request { itemId = itemID, count = count, max = isMax });

        public void CheckMakeEquip(int itemID) => Order(new Build_CheckMakeEquip.request { itemId = itemID });

        public void MakeEquipment(int itemID, int exclusive) =>
            Order(new Build_MakeEquipment.request { itemId = itemID, exclusive = exclusive });

        // DecomposingPage passes a piece's ItemID here, so in that call the index is an item id
        // and not a place in a list.
        public void ResolveEquipment(long index) => Order(new Build_DecompositionEquipment.request { itemIndex = index });

        public void WearEquipment(long heroId, int itemID, EquipSubType position) =>
            Order(new Hero_HeroWearEquip.request { heroId = heroId, itemIndex = itemID, equipIndex = (int)position });

        public void TakeOffEquipment(long heroId, EquipSubType position) =>
            Order(new Hero_TakeOffEquip.request { heroId = heroId, equipIndex = (int)position });
    }

    /// <summary>
    /// The tip follows at once and does not depend on any result of the sending.
    /// </summary>
    private static void Order(object record)
    {
        AppFacade.GetInstance().SendSproto(record);
        Tip.CreateTip(NotOpenYetText).Show();
    }
}
