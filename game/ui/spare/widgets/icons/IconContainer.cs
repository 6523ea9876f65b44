/*
 * Maps an enum value to a sprite by an authored table and puts it on the image as its override.
 */
namespace WrackleGame;

/// <summary>Chooses its picture from a table.</summary>
public abstract class IconContainer<T> : UiElement where T : struct, Enum
{
    public sealed class Entry
    {
        [Authored] T _id;
        [Authored] Sprite _sprite = null!;

        public T Id => _id;
        public Sprite Sprite => _sprite;
    }

    [Authored] Image _image = null!;
    [Authored] Entry[] _icons = [];

    public void Initialize(T id)
    {
        // The first match wins, and an id that isn't in the table leaves the picture unchanged.
        if (Array.Find(_icons, icon => EqualityComparer<T>.Default.Equals(icon.Id, id)) is { } found)
            _image.OverrideSprite = found.Sprite;
    }
}
