/*
 * Derives position, goal and walking picture from the clock alone, so nothing adds up from frame
 * to frame and headStart merely shifts the time.
 */
namespace Gallery;

/// <summary>Marches its soldiers to and fro between two points.</summary>
internal sealed class MarchingFormation(Vector3 from, Vector3 to, float headStart, SpriteRenderer[] soldiers, Sprite[] walk) : Component
{
    private const float Speed = 1.1f;
    private const float PicturesPerSecond = 8;

    private readonly float _length = Vector3.Distance(from, to);
    /// <summary>
    /// No real picture number, so the first update always sets the sprites.
    /// </summary>
    private int _picture = -1;

    /// <summary>The end that it is heading for.</summary>
    public Vector3 Goal { get; private set; }

    protected override void OnUpdate()
    {
        var time = (float)Time.Now + headStart;
        var covered = time * Speed;
        // One round is twice the length. With a length of 6, covered = 8 is on the way back, 4
        // from the start.
        Goal = Mathf.Repeat(covered, _length * 2) < _length ? to : from;
        Object.LocalPosition = Vector3.Lerp(from, to, Mathf.PingPong(covered, _length) / _length);

        var picture = (int)(time * PicturesPerSecond);
        if (picture == _picture)
            return;

        _picture = picture;
        var headsLeft = Goal.X < Object.LocalPosition.X;
        for (var i = 0; i < soldiers.Length; i++)
        {
            // Adding i keeps neighbours out of step.
            soldiers[i].Sprite = walk[(picture + i) % walk.Length];
            soldiers[i].FlipX = headsLeft;
        }
    }
}
