namespace Client;

/// <summary>Keeps the mark of a formation readable at every zoom.</summary>
public sealed class MatrixFlag : LevelDetailBase
{
    public Curve m_scale_curve = Curve.Constant(1);

    public override void UpdateLod() => Object.LocalScale = new Vector3(m_scale_curve.Evaluate(Common.GetLodDistance()));
}
