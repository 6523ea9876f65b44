namespace WrackleGame;

/// <summary>Keeps something without a body on the waves, for as long as its owner goes on asking for their height.</summary>
public sealed class WaveRider
{
    readonly Transform _transform;
    readonly WaterManager.WaterHeightCalculation _waterHeightCalculation;
    bool _isBuoyant;

    public WaveRider(Transform transform)
    {
        _transform = transform;
        _waterHeightCalculation = new(transform, OnWaterHeightCalculationCallback);
    }

    public void Start()
    {
        _isBuoyant = true;
        Queue();
    }

    /// <summary>The object then stays where it is put; an answer that is still to come is dropped.</summary>
    public void Stop() => _isBuoyant = false;

    public void Queue()
    {
        if (_isBuoyant) _waterHeightCalculation.Queue(_transform.Position);
    }

    void OnWaterHeightCalculationCallback(WaterManager.WaterHeightCalculation answer)
    {
        if (_isBuoyant && _transform.Exists()) _transform.Position = _transform.Position.SetY(answer.PositionWaterHeight);
    }
}
