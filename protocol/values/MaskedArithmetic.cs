/*
 * Lets masked numbers be used in +, -, *, / and % like plain ones. Each operator reads the plain
 * Value of its masked operands, calculates in the type C# picks for the two, and returns a masked
 * type whose implicit conversion masks the result. A pair of two masked kinds stands in the struct
 * of the wider one; a pair with a plain number stands in the struct of its only masked operand,
 * even when the plain one is wider. Integer division and remainder go through Masking, while those
 * with a float or double use the C# operators directly.
 */
namespace Tolvix.Protocol;

// Arithmetic of masked numbers with each other and with plain ones. The wider kind of the two decides the precision and
// the result, which is masked again. Every pair is declared exactly once, in its wider masked type, because C# finds two
// declarations that fit through conversions ambiguous. Comparisons need none of this: they run on the plain values.

public partial struct SecureInt
{
    /// <summary>
    /// This struct has nine overloads per operator: one for two masked ints, and two, one for each
    /// order, for each of int, long, float and double. Pairs with a wider masked kind are in that
    /// kind's struct, where C# finds them too, because it searches the types of both operands. The
    /// sum here is an int sum and wraps when arithmetic is unchecked: 2147483647 + 1 gives
    /// -2147483648.
    /// </summary>
    public static SecureInt operator +(SecureInt a, SecureInt b) => a.Value + b.Value;
    public static SecureInt operator +(SecureInt a, int b) => a.Value + b;
    public static SecureInt operator +(int a, SecureInt b) => a + b.Value;
    /// <summary>
    /// The int is widened before the addition, so the sum can't wrap at the int limit: 2147483647 +
    /// 1L gives 2147483648. That is why the result has to be a SecureLong.
    /// </summary>
    public static SecureLong operator +(SecureInt a, long b) => a.Value + b;
    public static SecureLong operator +(long a, SecureInt b) => a + b.Value;
    /// <summary>
    /// An int next to a float becomes a float, which holds whole numbers exactly only up to
    /// 16777216. A masked 16777217 + 0f therefore gives 16777216.
    /// </summary>
    public static SecureFloat operator +(SecureInt a, float b) => a.Value + b;
    public static SecureFloat operator +(float a, SecureInt b) => a + b.Value;
    /// <summary>
    /// A double holds every int exactly, so unlike the float overloads this one loses nothing in
    /// converting the masked operand.
    /// </summary>
    public static SecureDouble operator +(SecureInt a, double b) => a.Value + b;
    public static SecureDouble operator +(double a, SecureInt b) => a + b.Value;

    /// <summary>
    /// The order of the operands matters from here on, so the reversed overloads can't simply call
    /// their counterparts: a masked 5 - 3 is 2, but 3 - a masked 5 is -2.
    /// </summary>
    public static SecureInt operator -(SecureInt a, SecureInt b) => a.Value - b.Value;
    public static SecureInt operator -(SecureInt a, int b) => a.Value - b;
    public static SecureInt operator -(int a, SecureInt b) => a - b.Value;
    public static SecureLong operator -(SecureInt a, long b) => a.Value - b;
    public static SecureLong operator -(long a, SecureInt b) => a - b.Value;
    public static SecureFloat operator -(SecureInt a, float b) => a.Value - b;
    public static SecureFloat operator -(float a, SecureInt b) => a - b.Value;
    public static SecureDouble operator -(SecureInt a, double b) => a.Value - b;
    public static SecureDouble operator -(double a, SecureInt b) => a - b.Value;

    /// <summary>
    /// Products leave the int range soonest. Unchecked, 100000 * 100000 wraps to 1410065408,
    /// because the result type is chosen by the operands and not by the size of the result.
    /// </summary>
    public static SecureInt operator *(SecureInt a, SecureInt b) => a.Value * b.Value;
    public static SecureInt operator *(SecureInt a, int b) => a.Value * b;
    public static SecureInt operator *(int a, SecureInt b) => a * b.Value;
    /// <summary>
    /// One long operand is enough for a long product: a masked 100000 * 100000L gives 10000000000.
    /// Widening the result of an int product afterwards would be too late.
    /// </summary>
    public static SecureLong operator *(SecureInt a, long b) => a.Value * b;
    public static SecureLong operator *(long a, SecureInt b) => a * b.Value;
    public static SecureFloat operator *(SecureInt a, float b) => a.Value * b;
    public static SecureFloat operator *(float a, SecureInt b) => a * b.Value;
    public static SecureDouble operator *(SecureInt a, double b) => a.Value * b;
    public static SecureDouble operator *(double a, SecureInt b) => a * b.Value;

    /// <summary>
    /// A plain C# integer division throws on a zero divisor. Here Masking.Divide has the say in
    /// that case, so an integer overload that used / directly would behave by different rules than
    /// its neighbours.
    /// </summary>
    public static SecureInt operator /(SecureInt a, SecureInt b) => Masking.Divide(a.Value, b.Value);
    public static SecureInt operator /(SecureInt a, int b) => Masking.Divide(a.Value, b);
    public static SecureInt operator /(int a, SecureInt b) => Masking.Divide(a, b.Value);
    /// <summary>
    /// The int and the long meet as long in Masking.Divide, and the quotient is stored as a
    /// SecureLong even when it would fit an int.
    /// </summary>
    public static SecureLong operator /(SecureInt a, long b) => Masking.Divide(a.Value, b);
    public static SecureLong operator /(long a, SecureInt b) => Masking.Divide(a, b.Value);
    /// <summary>
    /// Floating-point division keeps the fraction, so a masked 7 / 2f gives 3.5. A zero divisor
    /// doesn't throw: 7 / 0f is infinity and 0 / 0f is NaN, and that value is what gets masked.
    /// </summary>
    public static SecureFloat operator /(SecureInt a, float b) => a.Value / b;
    public static SecureFloat operator /(float a, SecureInt b) => a / b.Value;
    public static SecureDouble operator /(SecureInt a, double b) => a.Value / b;
    public static SecureDouble operator /(double a, SecureInt b) => a / b.Value;

    /// <summary>
    /// Integer remainders take the same way as integer quotients, through Masking, since a plain C#
    /// % also throws on a zero divisor.
    /// </summary>
    public static SecureInt operator %(SecureInt a, SecureInt b) => Masking.Remainder(a.Value, b.Value);
    public static SecureInt operator %(SecureInt a, int b) => Masking.Remainder(a.Value, b);
    public static SecureInt operator %(int a, SecureInt b) => Masking.Remainder(a, b.Value);
    public static SecureLong operator %(SecureInt a, long b) => Masking.Remainder(a.Value, b);
    public static SecureLong operator %(long a, SecureInt b) => Masking.Remainder(a, b.Value);
    /// <summary>
    /// The C# remainder takes the sign of the left operand: a masked -7 % 2f gives -1, not 1. A
    /// zero on the right gives NaN instead of an exception.
    /// </summary>
    public static SecureFloat operator %(SecureInt a, float b) => a.Value % b;
    public static SecureFloat operator %(float a, SecureInt b) => a % b.Value;
    public static SecureDouble operator %(SecureInt a, double b) => a.Value % b;
    public static SecureDouble operator %(double a, SecureInt b) => a % b.Value;
}

public partial struct SecureLong
{
    /// <summary>
    /// Eleven overloads per operator: the nine shapes that SecureInt has, and two more for a masked
    /// int on either side. The sum is a long and, unchecked, wraps at the long limit:
    /// 9223372036854775807 + 1 gives -9223372036854775808.
    /// </summary>
    public static SecureLong operator +(SecureLong a, SecureLong b) => a.Value + b.Value;
    public static SecureLong operator +(SecureLong a, SecureInt b) => a.Value + b.Value;
    /// <summary>
    /// Declared here although the masked int stands first, because the result needs the wider
    /// struct. Adding the same pair to SecureInt would make such a sum ambiguous for the compiler.
    /// </summary>
    public static SecureLong operator +(SecureInt a, SecureLong b) => a.Value + b.Value;
    public static SecureLong operator +(SecureLong a, int b) => a.Value + b;
    public static SecureLong operator +(int a, SecureLong b) => a + b.Value;
    public static SecureLong operator +(SecureLong a, long b) => a.Value + b;
    public static SecureLong operator +(long a, SecureLong b) => a + b.Value;
    /// <summary>
    /// By the C# rules a long and a float meet as float, although the long has far more digits.
    /// Large amounts get coarse: a masked 16777217 + 0f gives 16777216.
    /// </summary>
    public static SecureFloat operator +(SecureLong a, float b) => a.Value + b;
    public static SecureFloat operator +(float a, SecureLong b) => a + b.Value;
    /// <summary>
    /// A double is exact for whole numbers up to 9007199254740992. Beyond that a long is rounded
    /// when it is converted: a masked 9007199254740993 + 0.0 gives 9007199254740992.
    /// </summary>
    public static SecureDouble operator +(SecureLong a, double b) => a.Value + b;
    public static SecureDouble operator +(double a, SecureLong b) => a + b.Value;

    public static SecureLong operator -(SecureLong a, SecureLong b) => a.Value - b.Value;
    public static SecureLong operator -(SecureLong a, SecureInt b) => a.Value - b.Value;
    /// <summary>
    /// The int is widened first, so the difference may leave the int range: a masked -2147483648
    /// minus a masked long 1 gives -2147483649.
    /// </summary>
    public static SecureLong operator -(SecureInt a, SecureLong b) => a.Value - b.Value;
    public static SecureLong operator -(SecureLong a, int b) => a.Value - b;
    public static SecureLong operator -(int a, SecureLong b) => a - b.Value;
    public static SecureLong operator -(SecureLong a, long b) => a.Value - b;
    public static SecureLong operator -(long a, SecureLong b) => a - b.Value;
    public static SecureFloat operator -(SecureLong a, float b) => a.Value - b;
    public static SecureFloat operator -(float a, SecureLong b) => a - b.Value;
    public static SecureDouble operator -(SecureLong a, double b) => a.Value - b;
    public static SecureDouble operator -(double a, SecureLong b) => a - b.Value;

    /// <summary>
    /// Unchecked, a long product can wrap as well, and the result may look harmless: 4294967296 *
    /// 4294967296 is 2 to the power of 64 and gives 0.
    /// </summary>
    public static SecureLong operator *(SecureLong a, SecureLong b) => a.Value * b.Value;
    public static SecureLong operator *(SecureLong a, SecureInt b) => a.Value * b.Value;
    public static SecureLong operator *(SecureInt a, SecureLong b) => a.Value * b.Value;
    /// <summary>
    /// The int factor is widened before multiplying, so a masked 3000000000 * 2 gives 6000000000.
    /// </summary>
    public static SecureLong operator *(SecureLong a, int b) => a.Value * b;
    public static SecureLong operator *(int a, SecureLong b) => a * b.Value;
    public static SecureLong operator *(SecureLong a, long b) => a.Value * b;
    public static SecureLong operator *(long a, SecureLong b) => a * b.Value;
    public static SecureFloat operator *(SecureLong a, float b) => a.Value * b;
    public static SecureFloat operator *(float a, SecureLong b) => a * b.Value;
    public static SecureDouble operator *(SecureLong a, double b) => a.Value * b;
    public static SecureDouble operator *(double a, SecureLong b) => a * b.Value;

    /// <summary>
    /// The eight overloads without a float or double all end in Masking.Divide, with at least one
    /// long argument each, so the mixed pairs with an int follow the same rules as two longs.
    /// </summary>
    public static SecureLong operator /(SecureLong a, SecureLong b) => Masking.Divide(a.Value, b.Value);
    public static SecureLong operator /(SecureLong a, SecureInt b) => Masking.Divide(a.Value, b.Value);
    public static SecureLong operator /(SecureInt a, SecureLong b) => Masking.Divide(a.Value, b.Value);
    public static SecureLong operator /(SecureLong a, int b) => Masking.Divide(a.Value, b);
    public static SecureLong operator /(int a, SecureLong b) => Masking.Divide(a, b.Value);
    public static SecureLong operator /(SecureLong a, long b) => Masking.Divide(a.Value, b);
    public static SecureLong operator /(long a, SecureLong b) => Masking.Divide(a, b.Value);
    /// <summary>
    /// The long is rounded to a float before the division, not after it, so for large values even a
    /// division by 1 changes the number: a masked 16777217 / 1f gives 16777216.
    /// </summary>
    public static SecureFloat operator /(SecureLong a, float b) => a.Value / b;
    public static SecureFloat operator /(float a, SecureLong b) => a / b.Value;
    public static SecureDouble operator /(SecureLong a, double b) => a.Value / b;
    public static SecureDouble operator /(double a, SecureLong b) => a / b.Value;

    /// <summary>
    /// The left operand is the one being divided, so each reversed overload keeps its order when it
    /// calls Masking.Remainder.
    /// </summary>
    public static SecureLong operator %(SecureLong a, SecureLong b) => Masking.Remainder(a.Value, b.Value);
    public static SecureLong operator %(SecureLong a, SecureInt b) => Masking.Remainder(a.Value, b.Value);
    public static SecureLong operator %(SecureInt a, SecureLong b) => Masking.Remainder(a.Value, b.Value);
    public static SecureLong operator %(SecureLong a, int b) => Masking.Remainder(a.Value, b);
    public static SecureLong operator %(int a, SecureLong b) => Masking.Remainder(a, b.Value);
    public static SecureLong operator %(SecureLong a, long b) => Masking.Remainder(a.Value, b);
    public static SecureLong operator %(long a, SecureLong b) => Masking.Remainder(a, b.Value);
    /// <summary>
    /// Rounding before the remainder can change the answer completely: a masked 16777217 % 2f gives
    /// 0, because the float has become 16777216. With 2.0, in the overload for double, the answer
    /// is 1.
    /// </summary>
    public static SecureFloat operator %(SecureLong a, float b) => a.Value % b;
    public static SecureFloat operator %(float a, SecureLong b) => a % b.Value;
    public static SecureDouble operator %(SecureLong a, double b) => a.Value % b;
    public static SecureDouble operator %(double a, SecureLong b) => a % b.Value;
}

public partial struct SecureFloat
{
    /// <summary>
    /// Thirteen overloads per operator: one for two masked floats, four with a masked int or long,
    /// and eight with plain numbers. All stay in float except those with a double. Small addends
    /// can vanish: 16777216f + 1f gives 16777216.
    /// </summary>
    public static SecureFloat operator +(SecureFloat a, SecureFloat b) => a.Value + b.Value;
    public static SecureFloat operator +(SecureFloat a, SecureInt b) => a.Value + b.Value;
    public static SecureFloat operator +(SecureInt a, SecureFloat b) => a.Value + b.Value;
    public static SecureFloat operator +(SecureFloat a, SecureLong b) => a.Value + b.Value;
    public static SecureFloat operator +(SecureLong a, SecureFloat b) => a.Value + b.Value;
    public static SecureFloat operator +(SecureFloat a, int b) => a.Value + b;
    public static SecureFloat operator +(int a, SecureFloat b) => a + b.Value;
    public static SecureFloat operator +(SecureFloat a, long b) => a.Value + b;
    public static SecureFloat operator +(long a, SecureFloat b) => a + b.Value;
    public static SecureFloat operator +(SecureFloat a, float b) => a.Value + b;
    public static SecureFloat operator +(float a, SecureFloat b) => a + b.Value;
    /// <summary>
    /// The float is widened exactly, but that doesn't bring back digits it never had: a masked 0.1f
    /// + 0.0 gives about 0.10000000149, not 0.1.
    /// </summary>
    public static SecureDouble operator +(SecureFloat a, double b) => a.Value + b;
    public static SecureDouble operator +(double a, SecureFloat b) => a + b.Value;

    public static SecureFloat operator -(SecureFloat a, SecureFloat b) => a.Value - b.Value;
    /// <summary>
    /// The integer is rounded to a float before subtracting, which shows in the result: a masked 1f
    /// minus a masked 16777217 gives -16777215, where exact arithmetic gives -16777216.
    /// </summary>
    public static SecureFloat operator -(SecureFloat a, SecureInt b) => a.Value - b.Value;
    public static SecureFloat operator -(SecureInt a, SecureFloat b) => a.Value - b.Value;
    public static SecureFloat operator -(SecureFloat a, SecureLong b) => a.Value - b.Value;
    public static SecureFloat operator -(SecureLong a, SecureFloat b) => a.Value - b.Value;
    public static SecureFloat operator -(SecureFloat a, int b) => a.Value - b;
    public static SecureFloat operator -(int a, SecureFloat b) => a - b.Value;
    public static SecureFloat operator -(SecureFloat a, long b) => a.Value - b;
    public static SecureFloat operator -(long a, SecureFloat b) => a - b.Value;
    public static SecureFloat operator -(SecureFloat a, float b) => a.Value - b;
    public static SecureFloat operator -(float a, SecureFloat b) => a - b.Value;
    public static SecureDouble operator -(SecureFloat a, double b) => a.Value - b;
    public static SecureDouble operator -(double a, SecureFloat b) => a - b.Value;

    /// <summary>
    /// Floats don't wrap when they overflow, they become infinity: 1e38f * 10f is beyond the
    /// largest float, about 3.4e38. Multiplying the masked 1e38f by the double 10.0 gives about
    /// 1e39 instead.
    /// </summary>
    public static SecureFloat operator *(SecureFloat a, SecureFloat b) => a.Value * b.Value;
    public static SecureFloat operator *(SecureFloat a, SecureInt b) => a.Value * b.Value;
    public static SecureFloat operator *(SecureInt a, SecureFloat b) => a.Value * b.Value;
    public static SecureFloat operator *(SecureFloat a, SecureLong b) => a.Value * b.Value;
    public static SecureFloat operator *(SecureLong a, SecureFloat b) => a.Value * b.Value;
    public static SecureFloat operator *(SecureFloat a, int b) => a.Value * b;
    public static SecureFloat operator *(int a, SecureFloat b) => a * b.Value;
    public static SecureFloat operator *(SecureFloat a, long b) => a.Value * b;
    public static SecureFloat operator *(long a, SecureFloat b) => a * b.Value;
    public static SecureFloat operator *(SecureFloat a, float b) => a.Value * b;
    public static SecureFloat operator *(float a, SecureFloat b) => a * b.Value;
    public static SecureDouble operator *(SecureFloat a, double b) => a.Value * b;
    public static SecureDouble operator *(double a, SecureFloat b) => a * b.Value;

    /// <summary>
    /// No overload in this group needs Masking.Divide, because an integer operand is turned into a
    /// float first. So a masked float 1 divided by an int 0 gives infinity, and a masked int 1
    /// divided by a masked float 2 gives 0.5.
    /// </summary>
    public static SecureFloat operator /(SecureFloat a, SecureFloat b) => a.Value / b.Value;
    public static SecureFloat operator /(SecureFloat a, SecureInt b) => a.Value / b.Value;
    public static SecureFloat operator /(SecureInt a, SecureFloat b) => a.Value / b.Value;
    public static SecureFloat operator /(SecureFloat a, SecureLong b) => a.Value / b.Value;
    public static SecureFloat operator /(SecureLong a, SecureFloat b) => a.Value / b.Value;
    public static SecureFloat operator /(SecureFloat a, int b) => a.Value / b;
    public static SecureFloat operator /(int a, SecureFloat b) => a / b.Value;
    public static SecureFloat operator /(SecureFloat a, long b) => a.Value / b;
    public static SecureFloat operator /(long a, SecureFloat b) => a / b.Value;
    public static SecureFloat operator /(SecureFloat a, float b) => a.Value / b;
    public static SecureFloat operator /(float a, SecureFloat b) => a / b.Value;
    public static SecureDouble operator /(SecureFloat a, double b) => a.Value / b;
    public static SecureDouble operator /(double a, SecureFloat b) => a / b.Value;

    /// <summary>
    /// Works on fractions too and keeps the sign of the left operand: 5.5f % 2f gives 1.5 and -5.5f
    /// % 2f gives -1.5. An integer zero on the right becomes 0f and gives NaN.
    /// </summary>
    public static SecureFloat operator %(SecureFloat a, SecureFloat b) => a.Value % b.Value;
    public static SecureFloat operator %(SecureFloat a, SecureInt b) => a.Value % b.Value;
    public static SecureFloat operator %(SecureInt a, SecureFloat b) => a.Value % b.Value;
    public static SecureFloat operator %(SecureFloat a, SecureLong b) => a.Value % b.Value;
    public static SecureFloat operator %(SecureLong a, SecureFloat b) => a.Value % b.Value;
    public static SecureFloat operator %(SecureFloat a, int b) => a.Value % b;
    public static SecureFloat operator %(int a, SecureFloat b) => a % b.Value;
    public static SecureFloat operator %(SecureFloat a, long b) => a.Value % b;
    public static SecureFloat operator %(long a, SecureFloat b) => a % b.Value;
    public static SecureFloat operator %(SecureFloat a, float b) => a.Value % b;
    public static SecureFloat operator %(float a, SecureFloat b) => a % b.Value;
    public static SecureDouble operator %(SecureFloat a, double b) => a.Value % b;
    public static SecureDouble operator %(double a, SecureFloat b) => a % b.Value;
}

public partial struct SecureDouble
{
    /// <summary>
    /// Fifteen overloads per operator: one for two masked doubles, six with the narrower masked
    /// kinds and eight with plain numbers. Nothing here is wider than double, so the result is a
    /// SecureDouble throughout. Decimal fractions remain approximate: 0.1 + 0.2 gives
    /// 0.30000000000000004, so compare sums with a tolerance.
    /// </summary>
    public static SecureDouble operator +(SecureDouble a, SecureDouble b) => a.Value + b.Value;
    public static SecureDouble operator +(SecureDouble a, SecureInt b) => a.Value + b.Value;
    public static SecureDouble operator +(SecureInt a, SecureDouble b) => a.Value + b.Value;
    public static SecureDouble operator +(SecureDouble a, SecureLong b) => a.Value + b.Value;
    public static SecureDouble operator +(SecureLong a, SecureDouble b) => a.Value + b.Value;
    public static SecureDouble operator +(SecureDouble a, SecureFloat b) => a.Value + b.Value;
    public static SecureDouble operator +(SecureFloat a, SecureDouble b) => a.Value + b.Value;
    public static SecureDouble operator +(SecureDouble a, int b) => a.Value + b;
    public static SecureDouble operator +(int a, SecureDouble b) => a + b.Value;
    public static SecureDouble operator +(SecureDouble a, long b) => a.Value + b;
    public static SecureDouble operator +(long a, SecureDouble b) => a + b.Value;
    public static SecureDouble operator +(SecureDouble a, float b) => a.Value + b;
    public static SecureDouble operator +(float a, SecureDouble b) => a + b.Value;
    public static SecureDouble operator +(SecureDouble a, double b) => a.Value + b;
    public static SecureDouble operator +(double a, SecureDouble b) => a + b.Value;

    public static SecureDouble operator -(SecureDouble a, SecureDouble b) => a.Value - b.Value;
    public static SecureDouble operator -(SecureDouble a, SecureInt b) => a.Value - b.Value;
    public static SecureDouble operator -(SecureInt a, SecureDouble b) => a.Value - b.Value;
    public static SecureDouble operator -(SecureDouble a, SecureLong b) => a.Value - b.Value;
    public static SecureDouble operator -(SecureLong a, SecureDouble b) => a.Value - b.Value;
    /// <summary>
    /// The float brings its own rounding along: a masked 0.1 minus a masked 0.1f is not 0 but about
    /// -0.0000000015.
    /// </summary>
    public static SecureDouble operator -(SecureDouble a, SecureFloat b) => a.Value - b.Value;
    public static SecureDouble operator -(SecureFloat a, SecureDouble b) => a.Value - b.Value;
    public static SecureDouble operator -(SecureDouble a, int b) => a.Value - b;
    public static SecureDouble operator -(int a, SecureDouble b) => a - b.Value;
    public static SecureDouble operator -(SecureDouble a, long b) => a.Value - b;
    public static SecureDouble operator -(long a, SecureDouble b) => a - b.Value;
    public static SecureDouble operator -(SecureDouble a, float b) => a.Value - b;
    public static SecureDouble operator -(float a, SecureDouble b) => a - b.Value;
    public static SecureDouble operator -(SecureDouble a, double b) => a.Value - b;
    public static SecureDouble operator -(double a, SecureDouble b) => a - b.Value;

    public static SecureDouble operator *(SecureDouble a, SecureDouble b) => a.Value * b.Value;
    public static SecureDouble operator *(SecureDouble a, SecureInt b) => a.Value * b.Value;
    public static SecureDouble operator *(SecureInt a, SecureDouble b) => a.Value * b.Value;
    /// <summary>
    /// A long beyond 9007199254740992 may be rounded before it is multiplied, so whole-number
    /// products that must be exact belong in SecureLong, within its range.
    /// </summary>
    public static SecureDouble operator *(SecureDouble a, SecureLong b) => a.Value * b.Value;
    public static SecureDouble operator *(SecureLong a, SecureDouble b) => a.Value * b.Value;
    public static SecureDouble operator *(SecureDouble a, SecureFloat b) => a.Value * b.Value;
    public static SecureDouble operator *(SecureFloat a, SecureDouble b) => a.Value * b.Value;
    public static SecureDouble operator *(SecureDouble a, int b) => a.Value * b;
    public static SecureDouble operator *(int a, SecureDouble b) => a * b.Value;
    public static SecureDouble operator *(SecureDouble a, long b) => a.Value * b;
    public static SecureDouble operator *(long a, SecureDouble b) => a * b.Value;
    public static SecureDouble operator *(SecureDouble a, float b) => a.Value * b;
    public static SecureDouble operator *(float a, SecureDouble b) => a * b.Value;
    public static SecureDouble operator *(SecureDouble a, double b) => a.Value * b;
    public static SecureDouble operator *(double a, SecureDouble b) => a * b.Value;

    /// <summary>
    /// Integer operands become doubles before the division, so a masked int 1 divided by a masked
    /// 4.0 gives 0.25, and an integer zero as divisor gives infinity or NaN and no exception.
    /// </summary>
    public static SecureDouble operator /(SecureDouble a, SecureDouble b) => a.Value / b.Value;
    public static SecureDouble operator /(SecureDouble a, SecureInt b) => a.Value / b.Value;
    public static SecureDouble operator /(SecureInt a, SecureDouble b) => a.Value / b.Value;
    public static SecureDouble operator /(SecureDouble a, SecureLong b) => a.Value / b.Value;
    public static SecureDouble operator /(SecureLong a, SecureDouble b) => a.Value / b.Value;
    public static SecureDouble operator /(SecureDouble a, SecureFloat b) => a.Value / b.Value;
    public static SecureDouble operator /(SecureFloat a, SecureDouble b) => a.Value / b.Value;
    public static SecureDouble operator /(SecureDouble a, int b) => a.Value / b;
    public static SecureDouble operator /(int a, SecureDouble b) => a / b.Value;
    public static SecureDouble operator /(SecureDouble a, long b) => a.Value / b;
    public static SecureDouble operator /(long a, SecureDouble b) => a / b.Value;
    public static SecureDouble operator /(SecureDouble a, float b) => a.Value / b;
    public static SecureDouble operator /(float a, SecureDouble b) => a / b.Value;
    public static SecureDouble operator /(SecureDouble a, double b) => a.Value / b;
    public static SecureDouble operator /(double a, SecureDouble b) => a / b.Value;

    /// <summary>
    /// The remainder is taken of the stored approximations: 0.3 % 0.1 gives about 0.1 and not 0,
    /// because the stored 0.3 lies just below three times the stored 0.1. Testing for a multiple by
    /// comparing with 0 is reliable only for whole numbers that a double holds exactly.
    /// </summary>
    public static SecureDouble operator %(SecureDouble a, SecureDouble b) => a.Value % b.Value;
    public static SecureDouble operator %(SecureDouble a, SecureInt b) => a.Value % b.Value;
    public static SecureDouble operator %(SecureInt a, SecureDouble b) => a.Value % b.Value;
    public static SecureDouble operator %(SecureDouble a, SecureLong b) => a.Value % b.Value;
    public static SecureDouble operator %(SecureLong a, SecureDouble b) => a.Value % b.Value;
    public static SecureDouble operator %(SecureDouble a, SecureFloat b) => a.Value % b.Value;
    public static SecureDouble operator %(SecureFloat a, SecureDouble b) => a.Value % b.Value;
    public static SecureDouble operator %(SecureDouble a, int b) => a.Value % b;
    public static SecureDouble operator %(int a, SecureDouble b) => a % b.Value;
    public static SecureDouble operator %(SecureDouble a, long b) => a.Value % b;
    public static SecureDouble operator %(long a, SecureDouble b) => a % b.Value;
    public static SecureDouble operator %(SecureDouble a, float b) => a.Value % b;
    public static SecureDouble operator %(float a, SecureDouble b) => a % b.Value;
    public static SecureDouble operator %(SecureDouble a, double b) => a.Value % b;
    public static SecureDouble operator %(double a, SecureDouble b) => a % b.Value;
}
