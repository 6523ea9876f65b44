namespace WrackleGame;

/// <summary>The places of a figure for which a look offers a choice of shapes.</summary>
public enum DrifterPartSlot { Head, Ears, Eyes, Nose, Mouth, Body, Haircut, Eyebrows, Moustache, Beard, Top, Pants, Shoes }

/// <summary>The places of a figure for which a look offers a choice of colours.</summary>
public enum DrifterColorSlot { BodyColor, EyesLook, MouthLook, HairColor, TopColor, PantsColor, ShoesColor }

public static class DrifterLookSlots
{
    public static readonly IReadOnlyList<DrifterPartSlot> Parts = Enum.GetValues<DrifterPartSlot>();
    public static readonly IReadOnlyList<DrifterColorSlot> Colors = Enum.GetValues<DrifterColorSlot>();
}
