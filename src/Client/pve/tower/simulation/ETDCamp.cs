/*
 * Tells the two sides apart; a default CampComponent means MyCamp.
 */
namespace Client;

public enum ETDCamp
{
    MyCamp,
    Enemy,
}
