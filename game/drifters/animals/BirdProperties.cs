namespace WrackleGame;

public sealed class BirdProperties : AnimalProperties
{
    [Authored] public Bird Prefab = null!;

    /// <summary>Days.</summary>
    [Authored] public int CyclesAllowedWithoutHousing = 6, CyclesAllowedWithoutFood = 2;
    [Authored] public Sprite? HousingIcon, FoodIcon;
    [Authored] public IconProperties HomelessIcon = null!;
    [Authored] public float EatingDuration = 30;

    /// <summary>A building placed nearer than this sends a perched bird up.</summary>
    [Authored] public float ScaredDistance = 30;

    /// <summary>Seconds between two calls, of all birds together.</summary>
    [Authored] public RangedFloat HungryAudioCountdown = new(20, 40), StuckAudioCountdown = new(20, 40);
    [Authored] public SoundEvent HungryAudio = null!, StuckAudio = null!;
    [Authored] public SoundEvent? ItemDropAudio, SleepingAudio;

    [Authored] public Dictionary<Bird.BirdState, TermRef> StateDescriptions = [];

    /// <summary>For the states that have none of their own.</summary>
    [Authored] public TermRef IdleStateDescription;
    [Authored] public TermRef FreeQuestion;
}
