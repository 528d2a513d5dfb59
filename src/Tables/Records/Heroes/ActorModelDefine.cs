/*
 * Holds asset names and display values for actor models. Deployment, lieutenant, hero choice and
 * dialogue each have a scale of their own, so adjusting one leaves the others as they are.
 */
namespace Tables;

/// <summary>Actor models.</summary>
public class ActorModelDefine
{
    public int id;
    public string info = "";
    public string name = "";
    public int scale;
    public int spine_scale;
    public int animation_type;
    public string role_body = "";
    public string role_card = "";
    public string role_head = "";
    public int place;
    public int deploy_scale;
    public int deploy_lieutenant_scale;
    public int choose_hero_scale;
    public string hero_bighead = "";
    public int spine_direction;
    public int dialogue_scale;
}
