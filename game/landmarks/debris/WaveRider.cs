namespace WrackleGame;

/// <summary>Keeps something without a body on the waves, for as long as its owner goes on asking for their height.</summary>
public sealed class WaveRider
{
    readonly Transform _transform, _look;
    readonly WaterManager.WaterHeightCalculation _waterHeightCalculation;
    bool _isBuoyant;

    public WaveRider(Transform transform, Transform look)
    {
        (_transform, _look) = (transform, look);
        _waterHeightCalculation = new(transform, OnWaterHeightCalculationCallback);
    }

    public void Start()
    {
        _isBuoyant = true;
        Queue();
    }

    /// <summary>The object then stays where it is put; an answer that is still to come is dropped.</summary>
    public void Stop()
    {
        _isBuoyant = false;
        _look.LocalPosition = Vector3.Zero;
    }

    public void Queue()
    {
        if (!_isBuoyant) return;
        _waterHeightCalculation.Queue(_transform.Position);
        Bobbing.Show(_look);
    }

    void OnWaterHeightCalculationCallback(WaterManager.WaterHeightCalculation answer)
    {
        if (_isBuoyant && _transform.Exists()) _transform.Position = _transform.Position.SetY(answer.PositionWaterHeight);
    }
}
