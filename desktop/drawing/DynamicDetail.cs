namespace WrackleDesktop;

/// <summary>
/// Keeps the triangles of a view within a budget where there is no graphics card, as vertices cost most there. The budget
/// follows what the machine can do: a small town shows its good meshes, a large one perhaps only where the player looks from
/// near by. While a view stands still its detail does too, unless frames take too long.
/// </summary>
sealed class DynamicDetail
{
    /// <summary>Triangles. A young town needs no more, and any machine is trusted with them.</summary>
    const int LeastBudget = 40_000;

    /// <summary>What is taken back must not turn a frame that had time to spare into one that takes too long.</summary>
    const float Step = 1.2f;

    /// <summary>A standing view may miss the budget by so much before its detail changes under the player's eyes.</summary>
    const float Tolerance = 1.5f;

    /// <summary>Metres. The smaller one is for the largest towns.</summary>
    const float LeastFineWithin = 10, MostFineWithin = 100;

    /// <summary>Each frame comes nearer to the budget; so many are enough after the view has moved.</summary>
    const int FramesToFit = 10;

    float _budget = LeastBudget;
    Vector3 _eye;
    Quaternion _turn;
    int _triangles, _framesLeft;

    /// <summary>Metres from the eye.</summary>
    public float FineWithin { get; private set; } = MostFineWithin;

    public LevelOfDetail Of(LevelOfDetail detail) =>
        detail with { LowWithin = FineWithin, PixelsEach = LeastFineWithin * 40 / FineWithin };

    /// <param name="share">Of what it shows now.</param>
    /// <returns>Whether there was still something to give up.</returns>
    public bool TryKeep(float share)
    {
        if (_budget <= LeastBudget || FineWithin == LeastFineWithin) return false;
        _budget = Math.Max(_budget * Math.Min(share, 1 / Step), LeastBudget);
        _framesLeft = FramesToFit;
        return true;
    }

    /// <summary>For the next view: a standing one doesn't use it.</summary>
    public void TakeBack() => _budget = Math.Max(_budget, Math.Min(_budget, _triangles) * Step);

    public void Fit(in View view, int triangles)
    {
        _triangles = triangles;
        var ratio = _budget / Math.Max(triangles, 1);
        var hasMoved = Vector3.DistanceSquared(view.Eye, _eye) > 1e-4f || MathF.Abs(Quaternion.Dot(view.Turn, _turn)) < 0.999999f;
        (_eye, _turn) = (view.Eye, view.Turn);
        if (hasMoved || ratio is > Tolerance or < 1 / Tolerance) _framesLeft = FramesToFit;
        if (_framesLeft == 0) return;
        _framesLeft--;
        // What lies within a distance grows with its square.
        FineWithin = Math.Clamp(FineWithin * MathF.Sqrt(ratio), LeastFineWithin, MostFineWithin);
    }
}
