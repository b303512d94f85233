/*
 * Records each event of UIList as a short line of text and compares the whole record, so a
 * missing, doubled or misplaced event fails the test. Calls that change nothing must stay silent,
 * and the list must accept a sequence that reads from itself.
 */
namespace Tolvix.Tests;

public sealed class UIListTests
{
    readonly List<string> events = [];
    readonly UIList<string> list = [];

    public UIListTests()
    {
        list.OnItemAdded += value => events.Add($"add {value}");
        list.OnItemRemoved += (index, value) => events.Add($"remove {index} {value}");
        list.OnItemEdited += (index, value, old) => events.Add($"edit {index} {old}>{value}");
        list.OnClean += () => events.Add("clean");
        list.OnSet += values => events.Add($"set {string.Concat(values)}");
        list.OnAddRange += values => events.Add($"add {string.Concat(values)}");
        list.OnRemoveRange += (index, count, values) => events.Add($"remove {index} {count} {string.Concat(values)}");
    }

    [Fact]
    public void Every_change_is_told_once()
    {
        list.Set(["a", "b", "c", "d", "e"]);
        list.RemoveRange(2, 3);
        // Only a and b are left, so a range of two from index 1 reaches past the end and is
        // refused as a whole.
        list.RemoveRange(1, 2);
        list.Add("a");
        Assert.True(list.Remove("a"));
        Assert.False(list.Remove("x"));
        list[0] = "B";
        // The list is now B, a: index 2 here and 5 below do not exist, and neither call throws or
        // tells anything.
        list.Edit("no", 2);
        list.RemoveAt(5);
        list.AddRange(list.Select(value => value + "!"));
        list.Clear();
        Assert.Equal(["set abcde", "remove 2 3 cde", "add a", "remove 0 a", "edit 0 b>B", "add B!a!", "clean"], events);
    }

    [Fact]
    public void A_list_can_be_set_to_a_part_of_itself()
    {
        list.Set(["a", "b", "c"]);
        // The sequence is lazy and reads the list being replaced, so it has to be read to its end
        // before the list is emptied.
        list.Set(list.Where(value => value != "b"));
        Assert.Equal(["a", "c"], list);
        list.Set(list);
        Assert.Equal(["a", "c"], list);
    }
}
