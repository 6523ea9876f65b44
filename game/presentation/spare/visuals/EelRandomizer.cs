namespace WrackleGame;

/// <summary>Lets each eel wriggle in its own way, by values for its shader.</summary>
public sealed class EelRandomizer : Component
{
    [Authored] RangedFloat _frequencyX = new(1, 3), _frequencyY = new(1, 3);
    [Authored] RangedFloat _amplitudeX = new(0.1f, 0.3f), _amplitudeY = new(0.1f, 0.3f);

    protected override void OnCreated()
    {
        if (GetInChildren<MeshRenderer>() is not { Values: var values }) return;
        values.Set("_FrequencyX", _frequencyX.ReturnRandom());
        values.Set("_AmplitudeX", _amplitudeX.ReturnRandom());
        values.Set("_FrequencyY", _frequencyY.ReturnRandom());
        values.Set("_AmplitudeY", _amplitudeY.ReturnRandom());
    }
}
