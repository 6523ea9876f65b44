namespace WrackleDesktop;

/// <summary>
/// Keeps the triangles of a view within a budget, as vertices are what costs most without a graphics card: a small town shows
/// its good meshes, a large one only where the player looks from near by. While a view stands still its detail does too.
/// </summary>
sealed class DynamicDetail
{
    const int Budget = 26_000;

    /// <summary>A standing view may miss the budget by so much before its detail changes under the player's eyes.</summary>
    const float Tolerance = 1.5f;

    /// <summary>Metres. The smaller one is for the largest towns.</summary>
    const float LeastFineWithin = 10, MostFineWithin = 100;

    /// <summary>Each frame comes nearer to the budget; so many are enough after the view has moved.</summary>
    const int FramesToFit = 10;

    Vector3 _eye;
    Quaternion _turn;
    int _framesLeft;

    /// <summary>Metres from the eye.</summary>
    public float FineWithin { get; private set; } = MostFineWithin;

    public LevelOfDetail Of(LevelOfDetail detail) =>
        detail with { LowWithin = FineWithin, PixelsEach = LeastFineWithin * 40 / FineWithin };

    public void Fit(in View view, int triangles)
    {
        var ratio = (float)Budget / Math.Max(triangles, 1);
        var hasMoved = Vector3.DistanceSquared(view.Eye, _eye) > 1e-4f || MathF.Abs(Quaternion.Dot(view.Turn, _turn)) < 0.999999f;
        (_eye, _turn) = (view.Eye, view.Turn);
        if (hasMoved || ratio is > Tolerance or < 1 / Tolerance) _framesLeft = FramesToFit;
        if (_framesLeft == 0) return;
        _framesLeft--;
        // What lies within a distance grows with its square.
        FineWithin = Math.Clamp(FineWithin * MathF.Sqrt(ratio), LeastFineWithin, MostFineWithin);
    }
}
